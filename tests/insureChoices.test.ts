import { describe, expect, test } from 'vitest'
import { choose, choosePlace, lockToIdNumbers, offerBanks } from '@/domain/application/choices'
import { enterText } from '@/domain/application/fields'
import { applicant, formWith, idNumber, insured, policy, risk, today, waiver } from './insureForm'

const [idCard, passport, register, birthCertificate] = [0, 1, 2, 3]
const [self, child] = [0, 1]

describe('a field that depends on an answer', () => {
  test.each([
    ['666', '666i', 1, true],
    ['666', '666i', 0, false],
    [777, '777i', 1, true],
    [777, '777i', 0, false],
  ])('%s: %s comes with answer %i: %s', (defType, dependent, answer, there) => {
    const fields = [
      policy('a', ['无', '仲裁或其他'], { defType }),
      policy('b', [], { defType: dependent, defValue: '旧' }),
    ]
    const { form, find, isAsked } = formWith(fields)
    expect(choose(form, find('a'), answer, today)).toEqual([])
    expect(find('a')).toMatchObject({ selIndex: answer, subValue: answer ? '仲裁或其他:1' : '无:0' })
    expect([isAsked('b'), find('b').subValue]).toEqual([there, ''])
  })

  test('can be the number of the policy that the money goes to', () => {
    const mode = applicant('LiveGetMode', ['现金', '抵交保费'])
    const { form, find, isAsked } = formWith([mode, applicant('RelaPrtNo', [], { defValue: '12' })])
    choose(form, find('LiveGetMode'), 0)
    expect([isAsked('RelaPrtNo'), find('RelaPrtNo').subValue]).toEqual([false, ''])
    choose(form, find('LiveGetMode'), 1)
    expect(isAsked('RelaPrtNo')).toBe(true)
  })
})

describe('an id type', () => {
  function change(key: string, idType: number, insOrganCodeId = '8000') {
    const { form, find, set, isAsked } = formWith([], { insOrganCodeId })
    set({
      [key + 'IdNo']: 'x',
      [key + 'Sex']: '男',
      [key + 'Birthday']: '2020-01-02',
      [key + 'IdExpDate']: '2030-01-01',
    })
    choose(form, find(key + 'IdType'), idType)
    return { form, find, isAsked }
  }

  test.each([
    [idCard, true],
    [passport, false],
    [register, true],
    [birthCertificate, false],
  ])('%i empties what belongs to the old id, and has sex and birthday read: %s', (idType, isDisable) => {
    const { find } = change('appnt', idType)
    const emptied = ['appntIdNo', 'appntSex', 'appntBirthday'].map((label) => find(label).subValue)
    expect(emptied).toEqual(['', '', ''])
    const points = isDisable ? '输入正确证件号后会自动填充' : '请选择'
    for (const label of ['appntSex', 'appntBirthday']) expect(find(label)).toMatchObject({ isDisable, points })
  })

  test.each([
    ['appnt', birthCertificate, '8000', '2', false],
    ['appnt', register, '8091', '', true],
    ['appnt', passport, '8000', '', true],
    ['insured', birthCertificate, '8000', '2', false],
    ['insured', birthCertificate, '8091', '1', false],
    ['insured', register, '8091', '1', false],
    ['insured', register, '8001', '', true],
  ])('of %s, %i with insurer %s, ends on %j, which is asked: %s', (key, idType, insurer, end, asked) => {
    const { find, isAsked } = change(key, idType, insurer)
    expect([find(key + 'IdExpDate').subValue, isAsked(key + 'IdExpDate')]).toEqual([end, asked])
  })

  test('can tell its end once the id number tells the birthday', () => {
    const { form, find } = change('insured', register, '8021')
    enterText(form, find('insuredIdNo'), idNumber('2020-01-02'), today)
    expect(find('insuredIdExpDate').subValue).toBe('2038-01-02')
  })
})

describe('the relation to the applicant', () => {
  const fields = [
    insured('kept', [], { defType: '100', defValue: '1' }),
    insured('school', ['公立', '私立'], { dataType: 8 }),
    insured('insuredIsInsure', ['有', '无'], { dataType: '8' }),
    insured('from', [], { dataType: 4, defType: '1001' }),
  ]

  test('"本人" leaves the applicant alone, without a waiver', () => {
    const riders = [waiver(1), waiver(1, { lengthRiskLog: 'X' }), risk([], { insured: 1 })]
    const socialSecurity = applicant('appntSocialSecurity', ['有', '无'], { defType: 99, defValue: '无:1' })
    const { form, find, set, isAsked } = formWith([...fields, socialSecurity], { additionalRiskList: riders })
    set({ insuredName: '王小明', insuredBirthday: '2020-01-02', appntBirthday: '1990-05-06' })
    // The risks have followed the child so far.
    expect(choose(form, find('relaToAppnt'), self, today)).toEqual([
      ['socialSecurity', 1],
      ['recompute', true],
    ])
    expect(riders.map(({ insured }) => insured)).toEqual([0, 0, 1])
    const labels = ['insuredName', 'kept', 'relaToAppnt']
    expect(labels.map(isAsked)).toEqual([false, true, true])
    expect(labels.map((label) => find(label).subValue)).toEqual(['', '1', '本人:00'])
  })

  test('of another person brings his fields back', () => {
    const { form, find, isAsked } = formWith(fields, {}, '本人:00')
    expect(isAsked('insuredName')).toBe(false)
    expect(choose(form, find('relaToAppnt'), child, today)).toEqual([])
    expect(isAsked('insuredName')).toBe(true)
    expect(['school', 'insuredIsInsure', 'from'].map((label) => find(label).subValue)).toEqual([
      '公立:0',
      '',
      '2026-06-16',
    ])
  })

  test('changes the price once the birthday is known, and asks for the occupation again', () => {
    const { form, find, set, isAsked } = formWith()
    choose(form, find('insuredIdType'), birthCertificate)
    set({ insuredBirthday: '2020-01-02', insuredJobCode: '学生:1,1' })
    expect(choose(form, find('relaToAppnt'), child)).toContainEqual(['recompute', false])
    expect(find('insuredJobCode').subValue).toBe('')
    // A birth certificate still has no end to ask for.
    expect([isAsked('insuredIdExpDate'), find('insuredIdExpDate').subValue]).toEqual([false, '2'])
  })
})

test('after a fill from outside only an id card keeps sex and birthday from being typed', () => {
  const { form, find } = formWith()
  find('appntIdType').selIndex = passport
  lockToIdNumbers(form)
  expect(['appntSex', 'appntBirthday', 'insuredSex'].map((label) => find(label).isDisable)).toEqual([
    false,
    false,
    true,
  ])
})

test('a place is kept with its codes', () => {
  const { find } = formWith([applicant('appntArea', [], { dataType: 7 })])
  const levels = [
    { name: '河北省', code: '13' },
    { name: '石家庄市', code: '1301' },
  ]
  choosePlace(find('appntArea'), levels)
  expect(find('appntArea')).toMatchObject({ defValue: '河北省-石家庄市', subValue: '河北省:13-石家庄市:1301' })
})

describe('banks', () => {
  const fields = [
    policy('payType', ['银行转账', '微信'], { dataType: 8 }),
    policy('bank', ['甲行', '乙行'], { dataType: 8, defValue: '乙行:1' }),
    policy('secBankCode', ['甲行', '乙行'], { dataType: 8 }),
  ]
  const banks = [
    { id: 'c', name: '丙行', label: '2' },
    { id: 'b', name: '乙行', label: '1' },
  ]

  test.each([
    ['8091', [['banks', '1']]],
    ['8000', []],
  ])('of insurer %s depend on how the premium is paid: %j', (insOrganCodeId, steps) => {
    const { form, find } = formWith(fields, { insOrganCodeId })
    expect(choose(form, find('payType'), 1)).toEqual(steps)
  })

  test.each([
    [false, '', undefined],
    [true, '乙行:1', 1],
  ])('replace the former ones; the choice is kept: %s', (keep, subValue, selIndex) => {
    const { form, find } = formWith(fields)
    offerBanks(form, banks, keep)
    expect(find('bank')).toMatchObject({ subValue, selIndex, optValues: banks })
    expect(find('secBankCode')).toMatchObject({ subValue: '', optValues: banks })
    expect(JSON.parse(find('bank').optValue!)).toEqual(find('bank').optValues)
  })
})
