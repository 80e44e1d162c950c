import { describe, expect, test } from 'vitest'
import { submissionFault, type Submission } from '@/domain/application/checks'
import type { ServedItem } from '@/domain/application/items'
import type { Product, RiskItem } from '@/domain/trial/product'
import { sale } from '@/handover'
import { applicant, formWith, idNumber, insured, parameter, risk, today } from './insureForm'

const persons = {
  appntName: '王小明',
  appntIdType: '身份证:0',
  appntSex: '男:0',
  appntBirthday: '1980-01-01',
  insuredName: '王大宝',
  insuredIdType: '身份证:0',
  insuredBirthday: '2000-01-01',
}

/** An application that passes, unless more is asked or answered. */
function submit(answers: Record<string, string> = {}, more: ServedItem[] = [], product: Partial<Product> = {}) {
  const { form, find, set } = formWith(more, product)
  set({ ...persons, ...answers })
  form.istrialSuccess = true
  const submission: Submission = { form, consent: { ifAllOnreadly: true, agreementArr: [] }, today, sale }
  return { submission, form, find, fault: () => submissionFault(submission)?.text }
}

test('the form as a whole is looked at first, in a fixed order', () => {
  const { submission, form, find, fault } = submit({ appntName: '' })
  const clause = { clauseName: '条款', ynRequire: false }
  const agreement = { protocolName: '投保须知', protocolContent: '', ynRequire: false }
  const consent = { ifAllOnreadly: false, agreementArr: [agreement] }
  Object.assign(form, { computeTip: '保费有误', zyAdopt: false, zyStr: '被保人信息', istrialSuccess: false })
  form.productInfo.riskClauses = [{ ...clause, ynRequire: true }, clause]
  submission.consent = consent

  expect(submissionFault(submission)).toEqual({ text: '保费有误', brief: true })
  form.computeTip = ''
  expect(submissionFault(submission)).toEqual({ text: '被保人信息中所选职业不允许投保！', at: find('insuredJobCode') })
  form.zyAdopt = true
  expect(fault()).toBe('请阅读并同意协议约定!')
  consent.ifAllOnreadly = true
  expect(fault()).toBe('请阅读产品条款')
  clause.ynRequire = true
  expect(fault()).toBe('请阅读投保须知')
  agreement.ynRequire = true
  expect(fault()).toBe('年龄不在投保范围内')
  form.istrialSuccess = true
  expect(fault()).toBe('请输入投保人信息中的姓名')
  form.insureItemList[0].moduleList[0].subValue = '王小明'
  expect(fault()).toBeUndefined()
})

describe('a field', () => {
  const x = '投保人信息中的x'
  test.each<[Partial<ServedItem>, string, string | undefined]>([
    [{ limitType: '2', isRequired: 1 }, '', `${x}不能为空`],
    [{ limitType: '2', isRequired: 1 }, ' ', `${x}不能为空`],
    [{ limitType: '', isRequired: 1 }, '', undefined],
    [{ limitType: '9', isRequired: 1 }, '', `${x}不能为空`],
    [{ limitType: '9' }, '', undefined],
    [{ limitType: '9' }, '12345', `请正确输入${x}`],
    [{ limitType: '4' }, '1.5', `${x}只能输入整数`],
    [{ limitType: '0' }, '110105198001010011', `请正确输入${x}`],
    [{ limitType: '5', defType: 1, isRequired: 1 }, '', undefined],
    [{ dataType: 2, isRequired: 1 }, '', `${x}不能为空`],
    [{ dataType: 6 }, '', '请选择受益人信息'],
  ])('of %j with %j: %s', (values, text, message) => {
    expect(submit({ x: text }, [applicant('x', [], { defValue: text, ...values })]).fault()).toBe(message)
  })

  test.each([
    ['appntName', '·王', '投保人信息中的姓名格式不正确'],
    ['insuredName', '王'.repeat(26), '被保人信息中的姓名最长为25个'],
    ['appntBirthday', '2008-06-16', '投保人年龄不能小于18岁'],
    ['appntBirthday', '2008-06-15', undefined],
    ['appntAddress', '幸福路幸福小区幸福', '投保人信息中的appntAddress必须包含至少一位数字。'],
    ['appntAddress', '幸福路1号', '投保人信息中的appntAddress最少输入8个字'],
  ])('%s with %s: %s', (label, text, message) => {
    const address = label === 'appntAddress' ? [applicant(label)] : []
    expect(submit({ [label]: text }, address).fault()).toBe(message)
  })

  test.each([
    [idNumber('2000-01-01'), '身份证', undefined],
    ['110105200001010000', '身份证', '请正确输入被保人信息中的insuredIdNo'],
    // One that didn't fill in the birthday was refused when it was entered.
    [idNumber('1990-01-01'), '户口本', '请正确输入被保人信息中的insuredIdNo'],
    ['E1234567', '护照', undefined],
  ])('with the id number %s of %s: %s', (insuredIdNo, name, message) => {
    const { find, fault } = submit({ insuredIdNo })
    const idType = find('insuredIdType')
    idType.selIndex = idType.optValues.findIndex((option) => option.name === name)
    expect(fault()).toBe(message)
  })
})

test('a changed mobile is to be verified anew, even if something behind it is wrong', () => {
  const { fault } = submit({ appntMobile: '13800138000', insuredName: '' }, [applicant('appntMobile')])
  sale.appntMobile.write('13800138000')
  sale.appntMobileCode.write('true')
  fault()
  expect(sale.appntMobileCode.read()).toBe('true')
  sale.appntMobile.write('13900139000')
  expect(fault()).toBe('请输入被保人信息中的姓名')
  expect([sale.appntMobile.read(), sale.appntMobileCode.read()]).toEqual(['13800138000', 'false'])
})

describe('persons who do not fit', () => {
  const infant = '学生:20,0-学龄前儿童:2099908,1'
  const pupil = '学生:20,0-一般学生:2099907,1'
  const retired = '其他:80,0-退休后未从业人员:8000002,1'
  const born = (age: number) => `${2026 - age}-01-01`

  test.each<[string, Record<string, string>, string | undefined]>([
    ['8004', { appntIdType: '户口簿:5' }, '投保人年龄大于等于16周岁且国籍为中国，证件类型只能选择：身份证。'],
    ['8004', { insuredIdType: '户口簿:5', insuredBirthday: born(15) }, undefined],
    ['8004', { insuredJobCode: infant, insuredBirthday: born(9) }, '被保险人8-16周岁，只能选择“一般学生”；'],
    ['8004', { insuredJobCode: pupil, insuredBirthday: born(3) }, '被保险人0-3周岁，职业只能选择“学龄前儿童”；'],
    ['8004', { insuredJobCode: pupil, insuredBirthday: born(5) }, undefined],
    [
      '8004',
      { insuredJobCode: retired, insuredBirthday: born(5) },
      ' 被保险人4-7周岁，职业只能选择“学龄前儿童”和“一般学生”中一个；',
    ],
    ['8004', { insuredJobCode: infant, insuredBirthday: born(17) }, '被保险人大于7周岁，不能选择“学龄前儿童”；'],
    ['8004', { appntJobCode: retired, appntBirthday: born(55) }, '投保人男性55周岁以下不能选择“退休后未从业人员”'],
    ['8004', { appntJobCode: retired, appntBirthday: born(56) }, undefined],
    [
      '8004',
      { insuredJobCode: retired, insuredSex: '女:1', insuredBirthday: born(45) },
      '被保人女性45周岁以下不能选择“退休后未从业人员”',
    ],
    ['8091', { insuredIdType: '户口本:4' }, '被保人年龄大于等于16周岁，证件类型不能选择户口本。'],
    [
      '8091',
      { insuredIdType: '出生证:7', insuredBirthday: born(2) },
      '被保人年龄大于等于2周岁，证件类型不能选择出生证。',
    ],
    ['8021', { insuredIdType: '户口本:4', appntJobCode: retired }, undefined],
    [
      '8021',
      { relaToAppnt: '配偶:33', insuredMaritalStatus: '未婚:0' },
      '投被保人关系为夫妻或配偶时，被保人“婚姻状况”不能为“未婚”',
    ],
    [
      '8021',
      { insuredMaritalStatus: '已婚:1', insuredBirthday: born(17) },
      '被保人年龄小于18周岁“婚姻状况”只能选择“未婚”',
    ],
    ['8021', { insuredMaritalStatus: '已婚:1' }, undefined],
  ])('insurer %s, %j: %s', (insOrganCodeId, answers, message) => {
    expect(submit(answers, [insured('insuredMaritalStatus')], { insOrganCodeId }).fault()).toBe(message)
  })
})

describe('riders whose size depends on the premium', () => {
  const rider = (riskCode: string, values: Partial<RiskItem> = {}) =>
    risk([], { riskCode, riskName: riskCode, insured: 1, ...values })
  const fixed = (...names: string[]) => ({
    parameterList: [parameter(0, names, '1e7bba1964954c7f85d88a8826dea6ab')],
  })
  const child = { insuredBirthday: '2014-01-01' }

  test.each<[string, number, RiskItem[], Record<string, string>, string | undefined]>([
    ['5000 make two units', 5000, [rider('019B22', { amount: 200 })], {}, undefined],
    [
      'not three',
      5000,
      [rider('019B22', { amount: '300' })],
      { relaToAppnt: '本人:00' },
      '投保人年龄大于等于18周岁时主险保费每2000元时，当前“019B22”附加险可投保100元，当前主险保费为5000',
    ],
    ['three is the most', 9000, [rider('019B22', { amount: 400 })], {}, expect.stringContaining('每2000元')],
    ['a rider that is not taken', 100, [rider('019B22', { amount: 400, insured: 0 })], {}, undefined],
    [
      'children need 1000',
      999,
      [rider('019B21')],
      child,
      '被保人年龄小于18周岁时主险保费需要大于等于1000元时，才可投保“019B21”附加险，当前主险保费为999',
    ],
    ['and have it', 1000, [rider('019B21', fixed('10000', '20000'))], child, undefined],
    [
      'their amount is fixed',
      999,
      [rider('019B21', fixed('20000', '10000'))],
      child,
      expect.stringMatching(/只能选择10000$/),
    ],
    [
      'the last one is told',
      100,
      [rider('019B22', { amount: 100 }), rider('019B21')],
      {},
      expect.stringContaining('019B21'),
    ],
  ])('%s', (_, premium, additionalRiskList, answers, message) => {
    const product = { mainRisk: risk([], { premium }), additionalRiskList }
    expect(submit(answers, [], product).fault()).toEqual(message)
  })
})
