import { describe, expect, test } from 'vitest'
import type { InsureForm } from '@/domain/application/form'
import { followPersons, missPrice, prepareTrial, takePrice } from '@/domain/application/recompute'
import { followSocialSecurity, tellSocialSecurity } from '@/domain/application/socialSecurity'
import { productRules } from '@/domain/productRules'
import { parameterType, type Product } from '@/domain/trial/product'
import { applicant, chosen, formWith, insured, parameter, policy, risk, sexes, today, waiver } from './insureForm'

const self = '本人:00'
const persons = { appntBirthday: '1990-05-06', insuredBirthday: '2020-01-02' }

describe('a change of persons', () => {
  test.each([
    ['appntSex', '子女:32', 0, false],
    ['appntIdNo', '子女:32', 0, false],
    ['appntBirthday', '子女:32', 0, false],
    ['appntBirthday', '子女:32', '1', true],
    ['appntBirthday', self, 0, true],
    ['insuredSex', '子女:32', 0, true],
  ])('of %s with the insured %s and waiver %s is priced: %s', (label, kin, waived, priced) => {
    const { form, find } = formWith([], { additionalRiskList: [waiver(waived)] }, kin)
    expect(followPersons(form, find(label))).toEqual(priced ? [['recompute', false]] : [])
  })

  test('of who pays counts with the insured’s own waiver as well: the health notice asks both', () => {
    const { form, find } = formWith([], { additionalRiskList: [waiver(1, { lengthRiskLog: 'X' })] })
    expect(followPersons(form, find('appntIdNo'))).toEqual([['recompute', false]])
  })

  test('of who pays counts as long as there is no price, which may be missing because of them', () => {
    const { form, find } = formWith()
    missPrice(form, '投保人年龄须为18-70周岁')
    expect(followPersons(form, find('appntIdNo'))).toEqual([['recompute', false]])
  })

  test('lets the sexes in the trial follow', () => {
    const rider = waiver(1, { parameterList: [sexes(parameterType.applicantSex)] })
    const [mainRisk, drugs] = [risk([sexes()]), risk([sexes()])]
    const { form, set } = formWith([], { mainRisk, additionalRiskList: [rider, drugs] })
    set({ appntSex: '女', insuredSex: '女' })
    prepareTrial(form)
    const followed = [mainRisk, rider, drugs].map(({ parameterList }) => chosen(parameterList![0]))
    expect(followed).toEqual([['女'], ['女'], ['女']])
    set({ insuredSex: '' })
    prepareTrial(form)
    expect(chosen(mainRisk.parameterList![0])).toEqual(['女'])
  })
})

describe('the request of a trial', () => {
  const ask = (form: InsureForm) => prepareTrial(form, today)

  test('tells one insurer’s riders the age of the day on which it goes out', () => {
    const ages = parameter(parameterType.choice, ['0-40', '41-60'], '年龄')
    const { form, set } = formWith([], { insOrganCodeId: 8091, additionalRiskList: [risk([ages])] })
    set({ insuredBirthday: '1985-06-16' })
    const chosenOn = (day: string) => [prepareTrial(form, day), chosen(ages)][1]
    expect(['2026-06-15', '2026-06-16'].map(chosenOn)).toEqual([['0-40'], ['41-60']])
  })

  test.each([
    ['子女:32', 0, { birthday: '2020-01-02', insureBirthday: '1990-05-06' }],
    [self, 0, { birthday: '1990-05-06' }],
    ['子女:32', 1, { birthday: '2020-01-02', insureBirthday: '1990-05-06' }],
    [self, 1, { birthday: '1990-05-06', insureBirthday: '1990-05-06' }],
  ])('tells the birthdays that count: %s, waiver %s', (kin, waived, birthdays) => {
    const { form, set } = formWith([], { additionalRiskList: [waiver(waived)] }, kin)
    set(persons)
    const { mainRisk, additionalRiskList } = form.productInfo
    expect(ask(form).request).toEqual({ productId: '1', mainRisk, additionalRiskList, ...birthdays })
  })

  test('keeps the birthday of the last price until the form knows the insured', () => {
    const { form, set } = formWith([], { birthday: '2000-01-01', insureBirthday: '1970-01-01' })
    expect(ask(form).request).toMatchObject({ birthday: '2000-01-01' })
    expect(ask(form).request).not.toHaveProperty('insureBirthday')
    set(persons)
    expect(ask(form).request).toMatchObject({ birthday: '2020-01-02' })
  })

  test.each([
    ['一般职业:01,0-司机:0102,4', '内勤:0101,1', '4'],
    ['', '内勤:0101,1', '1'],
    ['', '', 1],
  ])('tells one insurer the class of %j or %j: %j', (insuredJobCode, appntJobCode, realJobLevel) => {
    const { form, set } = formWith([], { insOrganCodeId: 8091 })
    set({ insuredJobCode, appntJobCode })
    expect(ask(form).request).toMatchObject({ realJobLevel })
  })

  const limits = { minBirthday: '1960-06-15', maxBirthday: '2026-05-15' }
  const outside = '年龄不在投保范围内'
  const oldWaiver = '投保豁免险的情况下，投保人年龄不能超过60岁。'
  test.each<[string, string, string | number, Partial<Product>, string]>([
    ['2008-06-16', '2020-01-02', 0, {}, '投保人年龄不能小于18岁'],
    ['2008-06-15', '2020-01-02', 0, {}, ''],
    ['1965-06-15', '2020-01-02', 1, { insOrganCodeId: '8004' }, oldWaiver],
    ['1965-06-16', '2020-01-02', 1, { insOrganCodeId: '8004' }, ''],
    ['1965-06-15', '2020-01-02', 0, { insOrganCodeId: '8004' }, ''],
    ['1965-06-15', '2020-01-02', 1, {}, ''],
    ['1990-05-06', '2026-05-16', 0, limits, outside],
    ['1990-05-06', '2026-05-15', 0, limits, ''],
    ['1990-05-06', '1960-06-14', 0, limits, outside],
    ['1990-05-06', '', 0, limits, ''],
  ])('applicant %s, insured %s, waiver %s, %o: %s', (appntBirthday, insuredBirthday, waived, product, refusal) => {
    const { form, set } = formWith([], { ...product, additionalRiskList: [waiver(waived)] })
    set({ appntBirthday, insuredBirthday })
    form.istrialSuccess = true
    const { steps, request } = ask(form)
    expect([steps, Boolean(request)]).toEqual(refusal ? [[['toast', refusal]], false] : [[], true])
    const canGoOn = form.istrialSuccess && !form.computeTip
    expect(canGoOn).toBe(!refusal)
  })

  test('is held up by an applicant who is too young, and goes out once the age is right', () => {
    const { form, find, set } = formWith()
    for (const appntBirthday of [`${new Date().getFullYear() - 5}-01-01`, '1990-01-01']) {
      set({ appntBirthday })
      expect(followPersons(form, find('appntBirthday'))).toEqual([['recompute', false]])
      ask(form)
    }
  })

  test.each([
    ['55周岁', '男', '子女:32', '当前被保人性别不在领取年龄范围内'],
    ['55周岁', '男', self, '当前投保人性别不在领取年龄范围内'],
    ['55周岁', '女', '子女:32', ''],
    ['55周岁', '', self, ''],
    ['60周岁', '男', '子女:32', ''],
  ])('for a pension from %s and the sex %s of %s: %s', (age, sex, kin, fault) => {
    const id = '804abbf52a18408d8ea631a0a6552af1'
    const pension = parameter(parameterType.choice, [age, '65周岁'], productRules[id].pensionAge)
    const { form, set } = formWith([], { id, mainRisk: risk([pension]) }, kin)
    set({ appntSex: sex, insuredSex: sex })
    const { steps, request } = ask(form)
    expect([steps, Boolean(request)]).toEqual(fault ? [[['toast', fault]], false] : [[], true])
    expect(form.computeTip).toBe(fault)
  })

  test('outside the ages leaves nothing but the age in the way', () => {
    const { form, set } = formWith([], limits)
    missPrice(form, '网络连接失败')
    set({ insuredBirthday: '1960-06-14' })
    ask(form)
    expect(form).toMatchObject({ computeTip: '', istrialSuccess: false })
  })

  test('carries amounts that were put right, and says so', () => {
    const mainRisk = risk([], { amountType: 1, amount: 5, minAmount: 1000, rangeAmountMultiple: 1000 })
    const { steps, request } = ask(formWith([], { mainRisk }).form)
    expect(steps).toEqual([['dialog', expect.stringContaining('金生')]])
    expect(request?.mainRisk?.amount).toBe(1000)
  })
})

describe('a price', () => {
  const clause = (clauseName: string, value: string) => ({ clauseName, value })
  const reply = {
    productRateVO: { mainRisk: risk(), additionalRiskList: [], computeResult: 900, minBirthday: '1900-01-01 00:00:00' },
    riskClauses: [clause('甲', '1'), clause('乙', '2'), clause('甲', '3')],
  }

  test('is taken over with the birthday that was asked for', () => {
    const { form } = formWith([], { minBirthday: '1960-01-01', birthday: '1970-01-01' })
    form.computeTip = '旧'
    expect(takePrice(form, reply, { birthday: '2020-01-02' }, today)).toEqual([])
    expect(form).toMatchObject({ computeTip: '', istrialSuccess: true })
    expect(form.productInfo).toMatchObject({
      computeResult: 900,
      birthday: '2020-01-02',
      minBirthday: '1960-01-01',
      riskClauses: [clause('甲', '1'), clause('乙', '2')],
    })
  })

  test('of another day tells anew who can be insured', () => {
    const { form, set } = formWith([], { maxBirthday: '2026-05-17' })
    set({ insuredBirthday: '2026-05-18' })
    expect(prepareTrial(form, today).request).toBeUndefined()
    expect(prepareTrial(form, '2026-06-16').request).toMatchObject({ birthday: '2026-05-18' })
    const maxBirthday = '2026/05/18 00:00:00'
    takePrice(form, { productRateVO: { ...reply.productRateVO, maxBirthday } }, {}, '2026-06-16')
    expect(prepareTrial(form, '2026-06-16').request).toMatchObject({ birthday: '2026-05-18' })
  })

  test('of another day is for nobody whom it leaves out, and keeps the limits that it doesn’t tell', () => {
    const { form } = formWith([], { minBirthday: '1960-01-01', maxBirthday: '2026-05-17' })
    const birthday = '1966-06-16'
    const priceOn = (day: string, minBirthday?: string) => {
      takePrice(form, { productRateVO: { ...reply.productRateVO, minBirthday } }, { birthday }, day)
      return [form.istrialSuccess, form.productInfo.minBirthday, form.productInfo.maxBirthday]
    }
    expect(priceOn('2026-06-16')).toEqual([true, '1960-01-01', '2026-05-17'])
    expect(priceOn('2026-06-17', '1966/06/17 00:00:00')).toEqual([false, '1966-06-17', '2026-05-17'])
  })

  test('can be one that is not for sale', () => {
    const { form } = formWith()
    expect(takePrice(form, { ...reply, validateMsg: '保额过高' }, {})).toEqual([['toast', '保额过高']])
    expect(form).toMatchObject({ computeTip: '保额过高', productInfo: { computeResult: 900 } })
  })

  test('that is missing stops the sale until one comes', () => {
    const { form } = formWith()
    takePrice(form, reply, {})
    expect(missPrice(form, '系统异常')).toEqual([['toast', '系统异常']])
    expect(form.computeTip).toBe('系统异常')
    takePrice(form, reply, {})
    expect(form.computeTip).toBe('')
  })
})

describe('social security', () => {
  const question = (item: typeof applicant, label: string) => item(label, ['有', '无'], { defType: 99 })
  const questions = [question(applicant, 'a'), question(insured, 'b'), question(policy, 'c')]
  const answers = (find: ReturnType<typeof formWith>['find']) => ['a', 'b', 'c'].map((label) => find(label).subValue)

  test.each([
    ['a', '子女:32', undefined, ['', '', '']],
    ['b', '子女:32', 1, ['', '', '']],
    ['c', '子女:32', 1, ['无:1', '无:1', '']],
    ['a', self, 1, ['无:1', '无:1', '']],
  ])('answered in %s with the insured %s', (label, kin, told, others) => {
    const { form, find } = formWith(questions, {}, kin)
    find(label).selIndex = 1
    expect(tellSocialSecurity(form, find(label))).toEqual(told === undefined ? [] : [['socialSecurity', told]])
    expect(answers(find)).toEqual(others)
  })

  test.each([
    ['子女:32', ['', '无:1', '无:1']],
    [self, ['无:1', '无:1', '无:1']],
  ])('answered in the trial panel, with the insured %s', (kin, expected) => {
    const { form, find } = formWith(questions, {}, kin)
    followSocialSecurity(form, 1)
    expect(answers(find)).toEqual(expected)
    followSocialSecurity(form, 2)
    expect(answers(find)).toEqual(expected)
  })
})
