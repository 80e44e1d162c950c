import { describe, expect, test } from 'vitest'
import type { Beneficiary } from '@/domain/application/beneficiaries'
import { beneficiariesFault } from '@/domain/application/beneficiaryChecks'
import { idTypesOf, relationsOf } from '@/domain/application/beneficiaryLists'
import {
  addBeneficiary,
  chooseIdType,
  chooseKind,
  chooseRelation,
  enterIdNumber,
  idEndFault,
  makeIdLasting,
  newBeneficiary,
} from '@/domain/application/beneficiaryRules'
import { submissionFault } from '@/domain/application/checks'
import { buildForm, type ServedItem } from '@/domain/application/items'
import { applicationRecord, interimRecord } from '@/domain/application/record'
import { sale } from '@/handover'
import { applicant, formWith, idNumber, today } from './insureForm'

const field: ServedItem = { ...applicant('beneficiary'), moduleName: '受益人信息', dataType: 6 }

/** A son of the insured of whom everything is known. */
const son: Beneficiary = {
  ...newBeneficiary('8021'),
  hOw: 'show',
  relaToInsured: '子女:32',
  lot: '100',
  name: '王小宝',
  sex: '男:0',
  birthday: '2010-01-01',
  idNo: idNumber('2010-01-01'),
  idExpDate: '2030-01-01',
  enrichJob: '学生:20,0-一般学生:2099907,1',
  phone: '13800138000',
  zipCode: '050000',
  contactAddress: '河北省-石家庄市',
  addressP: '河北省:13-石家庄市:1301',
  area: '幸福路幸福小区1号楼',
}

/** Beneficiaries by share and order: "60/1 40/1". */
const sharing = (list: string) =>
  list.split(' ').map((entry) => {
    const [lot, grede] = entry.split('/')
    return { ...newBeneficiary('8021'), lot, grede }
  })

describe('shares', () => {
  test.each([
    ['100/1', undefined],
    ['100/2', '受益人顺序不能间断'],
    ['50/2', '受益人顺序1中的受益比例不等于100%'],
    ['60/1 40/1', undefined],
    ['28.4/1 35.8/1 35.8/1', undefined],
    ['60/1 30/1', '受益人顺序1中的受益比例不等于100%'],
    ['100/1 99.99/2', '受益人顺序2中的受益比例不等于100%'],
    ['50/2 100/1 50/2', undefined],
    ['100/1 100/3', '受益人顺序不能间断'],
    ['100/1 /1', '指定受益人2中的受益比例不能为空'],
  ])('%s: %s', (list, message) => {
    expect(beneficiariesFault(sharing(list), formWith().form, today)?.text).toBe(message)
  })
})

describe('a beneficiary', () => {
  const second = '指定受益人2'
  test.each<[Partial<Beneficiary>, string | undefined, insurer?: string]>([
    [{}, undefined],
    [{ name: '' }, `${second}中的姓名不能为空`],
    [{ name: '', sex: '', phone: '' }, `${second}中的姓名不能为空`],
    [{ idStartDate: '' }, '请输入指定受益人2中的证件有效期起期', '8091'],
    [{ idNo: 'E12-' }, '请选择指定受益人2中的证件号'],
    [{ idNo: '110105199005060010' }, '请选择指定受益人2中的证件号'],
    [{ idType: '护照:1' }, `${second}证件类型为护照，请选择其他国籍`],
    [{ phone: '1', zipCode: '' }, '请输入指定受益人2中的邮政编码'],
    [{ area: '幸福路1号' }, `${second}中的详细地址最少输入8个字`],
    [{ area: '幸福路幸福小区幸福楼' }, `${second}中的详细地址必须包含至少一位数字。`],
    [{ hOw: 'hide', name: '', phone: '' }, undefined],
    [
      { idType: '户口簿:4', idStartDate: '2020-01-01', birthday: '2010-06-15' },
      '受益人年龄大于等于16周岁，证件类型不能选择户口本。',
      '8091',
    ],
    [
      { relaToInsured: '父亲:03', idStartDate: '2020-01-01', birthday: '2015-01-01' },
      '受益人是被保人的父母时，出生日期应该早于被保人出生日期。',
      '8091',
    ],
    [
      { relaToInsured: '儿子:05', idStartDate: '2020-01-01', birthday: '2014-12-31' },
      '受益人是被保人的子女时，出生日期应该晚于被保人出生日期。',
      '8091',
    ],
  ])('%j: %s', (changes, message, insOrganCodeId = '8021') => {
    const { form, set } = formWith([], { insOrganCodeId })
    set({ insuredBirthday: '2015-01-01' })
    const first = { ...newBeneficiary(insOrganCodeId), lot: 50 }
    const fault = beneficiariesFault([first, { ...son, lot: 50, ...changes }], form, today)
    expect(fault?.text).toBe(message)
  })

  test('can not be the applicant who is insured', () => {
    const { form } = formWith([], {}, '本人:00')
    expect(beneficiariesFault(sharing('100/1'), form, today)?.text).toBe(
      '被保人与投保人关系为“本人”时，指定受益人 1中“与被保人关系”不能选择“同投保人”',
    )
  })
})

describe('what is entered', () => {
  test.each([
    ['8021', 4],
    ['8005', 3],
    ['8001', 6],
  ])('insurer %s takes %i beneficiaries', (insurer, most) => {
    const item = formWith([field]).find('beneficiary')
    chooseKind(item, 1, insurer)
    for (let count = 1; count < most; count++) expect(addBeneficiary(item, insurer)).toBeUndefined()
    expect(addBeneficiary(item, insurer)).toBe(`指定受益人最多为${most}个`)
    expect(item.beneficiaryList).toHaveLength(most)
    chooseKind(item, 0, insurer)
    expect(item).toMatchObject({ subValue: '[]', beneficiaryList: [] })
  })

  test('goes when the beneficiary turns out to be the applicant', () => {
    const entry = { ...son }
    chooseRelation(entry, relationsOf('8021')[0], '8021')
    expect(entry).toMatchObject({
      hOw: 'hide',
      relaToInsured: '同投保人:00',
      name: '',
      idNo: '',
      addressP: '',
      lot: '',
    })
    expect(entry.id).not.toBe(son.id)
  })

  test.each([
    ['8091', '户口簿', '1', false],
    ['8091', '身份证', '', true],
    ['8001', '出生证明', '1', true],
    ['8001', '户口本', '1', true],
    ['8021', '户口本', '', true],
  ])('insurer %s: a %s ends on %j', (insurer, name, idExpDate, showIdExp) => {
    const entry = { ...son }
    chooseIdType(
      entry,
      idTypesOf(insurer).find((type) => type.name === name)!,
      insurer,
    )
    expect(entry).toMatchObject({ idTypeP: name, idNo: '', birthday: '', idExpDate, showIdExp })
    enterIdNumber(entry, idNumber('2020-05-06'), insurer)
    expect(entry.idExpDate).toBe(idExpDate)
  })

  test('as an id number tells sex and birthday', () => {
    const entry = { ...son }
    enterIdNumber(entry, idNumber('1990-05-06', '女'), '8021')
    expect(entry).toMatchObject({ sex: '女:1', sexP: '女', birthday: '1990-05-06', idExpDate: '' })
    enterIdNumber(entry, '123', '8021')
    expect(entry).toMatchObject({ idNo: '123', birthday: '1990-05-06' })
    enterIdNumber(Object.assign(entry, { idType: '护照:1' }), 'E1', '8021')
    expect(entry.idNo).toBe('E1')
  })

  test('as the end of an id is limited by age', () => {
    const entry = { ...son, birthday: '1996-01-01', idExpDate: '2046-06-15' }
    expect(idEndFault(entry, '8021', today)).toBeUndefined()
    entry.idExpDate = '2046-06-16'
    expect(idEndFault(entry, '8021', today)).toEqual({
      text: '受益人信息-证件有效期:年龄26-45周岁时，身份证有效期需小于等于20年',
      emptied: 'idExpDate',
    })
    entry.idStartDate = '1995-01-01'
    expect(idEndFault(entry, '8021', today)?.emptied).toBe('idStartDate')
    expect(makeIdLasting(entry, today)).toBe('当前年龄不可选择长期')
  })
})

describe('named beneficiaries are found again', () => {
  function formWithSon() {
    const { form, find, set } = formWith([field])
    set({ appntName: '王小明', insuredName: '王大宝' })
    form.istrialSuccess = true
    chooseKind(find('beneficiary'), 1, '8021')
    find('beneficiary').beneficiaryList = [{ ...son }]
    return { form, item: find('beneficiary') }
  }
  const reopened = (defValue: string) => {
    const circumstances = { insuredId: '7', insurer: '8021' }
    return buildForm([{ ...field, defValue }], circumstances)[0].moduleList[0]
  }
  const { lot, idNo, enrichJob, contactAddress, addressP } = son
  const found = { lot, idNo, enrichJob, contactAddress, addressP, relaToInsuredP: '子女', sexP: '男', hOw: 'show' }

  test('after a submission', () => {
    const { form } = formWithSon()
    const consent = { ifAllOnreadly: true, agreementArr: [] }
    expect(submissionFault({ form, consent, today, sale })).toBeUndefined()
    const submitted = applicationRecord(form).apiInsuredDataList.at(-1)!.dataLabel
    expect(Object.keys(JSON.parse(submitted)[0])).toHaveLength(16)
    expect(JSON.parse(submitted)[0].contactAddress).toBe(addressP)
    expect(reopened(submitted)).toMatchObject({ defValue: '指定受益人', beneficiaryList: [{ ...found, area: '' }] })
  })

  test('after an interim save, which leaves the form alone', () => {
    const { form, item } = formWithSon()
    const saved = interimRecord(form).apiInsuredDataList.at(-1)!.dataLabel
    expect(item.subValue).toBe('')
    expect(JSON.parse(saved)[0]).not.toHaveProperty('sexP')
    expect(reopened(saved)).toMatchObject({ defValue: '指定受益人', beneficiaryList: [{ ...found, area: '' }] })
  })
})
