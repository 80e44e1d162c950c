import { describe, expect, test } from 'vitest'
import { birthdayIn, isMansNumber, isRightIdNumber } from '@/domain/idNumber'
import { dateLimits, enterDate, enterForLife } from '@/domain/application/dates'
import { enterText } from '@/domain/application/fields'
import { buildForm } from '@/domain/application/items'
import { addressTest, formatOf, isRightName } from '@/domain/application/formats'
import { fillPresets } from '@/domain/application/shown'
import { hasWrongNumber } from '@/domain/application/textChecks'
import { addYears, daysBetween, getAge } from '@/domain/date'
import { applicant, formWith, idNumber, policy, today } from './insureForm'

describe('an id number', () => {
  test.each([
    ['11010519491231002X', true],
    ['11010519491231002x', true],
    ['110105194912310021', false],
    ['11010519491231003X', false],
    ['110105491231002', true],
    ['110105490231002', false],
    ['110105194902310010', false],
    ['', false],
  ])('%s is valid: %s', (idNumber, valid) => expect(isRightIdNumber(idNumber)).toBe(valid))

  test.each([
    ['11010519491231002X', '1949-12-31', false],
    ['110105491231001', '1949-12-31', true],
  ])('%s names birthday and sex', (idNumber, birthday, sex) => {
    expect([birthdayIn(idNumber), isMansNumber(idNumber)]).toEqual([birthday, sex])
  })
})

test.each([
  ['', -1],
  ['2026-12-31', 0],
  ['2000-06-15', 26],
  ['2000-06-16', 25],
  ['2000-07-01', 25],
  ['2027-01-01', -1],
])('born on %j, the age is %i', (birthday, age) => expect(getAge(birthday, '2026-06-15')).toBe(age))

test('days are counted with both ends, and a leap day comes of age in March', () => {
  expect([daysBetween('2026-03-01', '2026-02-28'), daysBetween('2024-02-28', '2024-03-01')]).toEqual([2, 3])
  expect(addYears('2008-02-29', 18)).toBe('2026-03-01')
})

describe('formats', () => {
  test.each([
    ['1', '050000', '05000'],
    ['3', '123a', 'abc1'],
    ['4', '007', '1.5'],
    ['5', '号1', '1号'],
    ['6', '甲9', '10'],
    ['7', '-号', '号-'],
    ['8', 'a.b-c@mail.example.com', 'a..b@example.com'],
    ['8', 'a@b.cn', 'a@b.info'],
    [9, '13800138000', '12800138000'],
    ['10', '0311-8888888', '311-8888888'],
  ])('%s accepts %s, not %s', (limitType, right, wrong) => {
    expect([right, wrong].map((text) => formatOf(limitType)?.test(text))).toEqual([true, false])
  })

  test.each(['2', '', undefined, '11'])('%j accepts everything', (limitType) =>
    expect(formatOf(limitType)).toBeUndefined(),
  )
})

test.each([
  ['王芳', true],
  ['阿依·古丽', true],
  ['王', false],
  ['·王芳', false],
  ['王芳·', false],
  ['王 芳', false],
  ['Li王', false],
])('%s is a name: %s', (name, right) => expect(isRightName(name)).toBe(right))

test.each([
  ['某路1号院1幢1层11室', ''],
  ['某路三号', ''],
  ['某路', '必须包含至少一位数字。'],
  ['No. 12', '必须包含汉字。'],
  ['Street', '必须包含至少一位数字。'],
  ['路路路路路1', ''],
  ['路路路路路路', '中同一个字连续出现不能超过5次，请检查'],
])('the address %s: %s', (address, fault) => expect(addressTest(address)).toBe(fault))

describe('a typed text', () => {
  const measures = ['appntStature', 'appntWeight', 'appntSalary'].map((label) => applicant(label))
  const enter = (label: string, text: string, known: Record<string, string> = {}) => {
    const { form, find, set } = formWith([...measures, policy('accNo')])
    set(known)
    return { steps: enterText(form, find(label), text, today), kept: find(label).subValue }
  }

  test.each([
    ['appntStature', '60', { appntWeight: '170' }, '投保人信息:appntStature为60,appntWeight为170'],
    ['appntWeight', '170', { appntStature: '170' }, '投保人信息:appntWeight为170,appntStature为170'],
    ['appntWeight', '100', { appntStature: '99.5' }, '投保人信息:appntWeight为100,appntStature为99.5'],
    ['appntWeight', '60', { appntStature: '170' }, undefined],
    ['appntWeight', '60', {}, undefined],
    ['appntSalary', '100', {}, '投保人信息年收入为100万元'],
    ['appntSalary', '99', {}, undefined],
    ['accNo', '6222020200112', {}, undefined],
    ['appntName', ' 王 芳', {}, undefined],
  ])('stays: %s %s beside %o', (label, text, known, told) => {
    expect(enter(label, text, known)).toEqual({ steps: told ? [['dialog', told]] : [], kept: text })
  })

  test.each([
    ['appntSalary', '十', 'toast', 'appntSalary只能输入数字'],
    ['appntSalary', '-1', 'dialog', '投保人信息年收入不能是负数'],
    ['accNo', '622202020011', 'dialog', 'accNo不正确'],
    ['accNo', '0222020200112', 'dialog', 'accNo不正确'],
  ])('goes: %s %s', (label, text, what, told) => {
    expect(enter(label, text)).toEqual({ steps: [[what, told]], kept: '' })
  })

  test.each([
    [8091, '王芳'],
    ['8021', ''],
  ])('names the account with insurer %s: %j', (insOrganCodeId, holder) => {
    const { form, find } = formWith([policy('newAccName')], { insOrganCodeId })
    enterText(form, find('appntName'), '王芳')
    expect(find('newAccName').subValue).toBe(holder)
  })
})

describe('the id number of a person', () => {
  function enter(number: string, idType = 0, insOrganCodeId: string | number = '8000', key = 'insured') {
    const { form, find, set } = formWith([], { insOrganCodeId })
    const type = find(key + 'IdType')
    Object.assign(type, { selIndex: idType, defValue: type.optValues[idType].name })
    set({ [key + 'IdExpDate']: '2030-01-01' })
    const steps = enterText(form, find(key + 'IdNo'), number, today)
    const [isWrong, sex, birthday, end] = [
      hasWrongNumber(form, find(key + 'IdNo')),
      ...['Sex', 'Birthday', 'IdExpDate'].map((subject) => find(key + subject).subValue),
    ]
    return { steps, isWrong, sex, birthday, end }
  }
  const [idCard, passport, register] = [0, 1, 2]

  test('fills in sex and birthday, empties the end of the id and asks for a price', () => {
    expect(enter(idNumber('2020-01-02', '女'))).toEqual({
      steps: [['recompute', false]],
      isWrong: false,
      sex: '女:1',
      birthday: '2020-01-02',
      end: '',
    })
  })

  test('is read also where the service has left an option without a name', () => {
    const { form } = formWith()
    const sex = applicant('appntSex', [], { dataType: 2, optValue: '[{"label":"0","name":"男"},{"label":"9"}]' })
    const number = applicant('appntIdNo', [], { defType: 1 })
    form.insureItemList = buildForm([number, sex], { insuredId: '', insurer: '8000' })
    const [{ moduleList }] = form.insureItemList
    enterText(form, moduleList[0], idNumber('1990-01-02'), today)
    expect(moduleList[1].subValue).toBe('男:0')
  })

  test.each([
    [idCard, true],
    [register, true],
    [passport, false],
  ])('that is invalid is marked with id type %i: %s', (idType, isWrong) => {
    expect(enter('E1234567', idType)).toMatchObject({ steps: [], isWrong, sex: '', birthday: '', end: '2030-01-01' })
  })

  test.each([
    ['8000', '2008-06-20', '年龄超过18岁不能选择户口簿'],
    ['8000', '2008-06-21', undefined],
    [8091, '2009-06-15', '年龄超过16岁不能选择户口簿'],
    [8091, '2009-06-16', undefined],
  ])('in a household register, with insurer %s, born on %s: %s', (insurer, birthday, refusal) => {
    const { steps, isWrong, birthday: filled } = enter(idNumber(birthday), register, insurer)
    expect([isWrong, filled]).toEqual(refusal ? [true, ''] : [false, birthday])
    if (refusal) expect(steps.map(([what, text]) => [what, text])).toEqual([['dialog', refusal]])
    // Only some insurers' agents have to type it anew.
    if (refusal) expect(Boolean(steps[0][2])).toBe(insurer !== 8091)
  })

  test.each([
    ['8001', register, 'insured', '1'],
    ['8018', register, 'insured', '1'],
    ['8021', register, 'insured', '2038-01-02'],
    ['8021', register, 'appnt', ''],
    ['8021', idCard, 'insured', ''],
    ['8091', register, 'insured', '2030-01-01'],
    ['8091', idCard, 'insured', ''],
    ['8091', idCard, 'appnt', '2030-01-01'],
  ])('leaves, with insurer %s, id type %i of %s valid until %j', (insurer, idType, key, end) => {
    expect(enter(idNumber('2020-01-02'), idType, insurer, key).end).toBe(end)
  })
})

describe('a picked date', () => {
  const pick = (label: string, date: string, known: Record<string, string>, insOrganCodeId = '8000') => {
    const { form, find, set } = formWith([], { insOrganCodeId })
    set(known)
    const [step] = enterDate(form, find(label), date, today)
    return step && { text: step[1], emptied: step[2] === find(label) }
  }

  test.each([
    ['2010-06-16', '2031-06-15', '0-15周岁时，身份证有效期需小于等于5年'],
    ['2010-06-15', '2036-06-15', '16-25周岁时，身份证有效期需小于等于10年'],
    ['2000-06-15', '2046-06-15', '26-45周岁时，身份证有效期需小于等于20年'],
    ['1980-06-15', '2046-06-15', '46周岁以上时，身份证有效期需小于等于20或长期'],
  ])('of somebody born on %s can end an id on %s, not later', (appntBirthday, last, rule) => {
    const nextDay = last.replace('15', '16')
    expect(pick('appntIdExpDate', last, { appntBirthday })).toBeUndefined()
    expect(pick('appntIdExpDate', nextDay, { appntBirthday })).toEqual({
      text: `投保人信息-appntIdExpDate:年龄${rule}`,
      emptied: true,
    })
  })

  test('counts the validity from its start with one insurer', () => {
    const known = { appntBirthday: '2000-06-15', appntIdStartDate: '2020-01-01' }
    expect(pick('appntIdExpDate', '2040-01-02', known)).toBeUndefined()
    expect(pick('appntIdExpDate', '2040-01-02', known, '8091')).toMatchObject({ emptied: true })
    expect(pick('appntIdExpDate', '2040-01-01', known, '8091')).toBeUndefined()
  })

  test.each([
    ['1990-05-05', { text: '投保人信息-证件有效期不能小于出生日期', emptied: true }],
    ['1990-05-06', undefined],
  ])('begins no id before the birthday: %s', (date, expected) => {
    expect(pick('appntIdStartDate', date, { appntBirthday: '1990-05-06' })).toEqual(expected)
    expect(pick('appntIdStartDate', date, {})).toBeUndefined()
  })

  test('that is a birthday asks for a price', () => {
    const { form, find } = formWith()
    expect(enterDate(form, find('insuredBirthday'), '2020-01-02')).toEqual([['recompute', false]])
    expect(find('insuredBirthday')).toMatchObject({ defValue: '2020-01-02', subValue: '2020-01-02' })
  })
})

test.each([
  [0, '1980-06-15', true],
  [0, '1980-06-16', false],
  [0, '', false],
  [1, '', true],
])('an id of type %i is valid for life when its holder was born on %j: %s', (selIndex, appntBirthday, accepted) => {
  const { form, find, set } = formWith()
  find('appntIdType').selIndex = selIndex
  set({ appntBirthday })
  const steps = enterForLife(form, find('appntIdExpDate'), today)
  expect(steps).toEqual(accepted ? [] : [['toast', '当前年龄不可选择长期']])
  expect(find('appntIdExpDate').subValue).toBe(accepted ? '1' : '')
})

describe('the days on offer', () => {
  const date = (defType?: string | number) => policy('date', [], { dataType: '4', defType })

  test.each([
    ['1000,1030', { earliest: today, latest: '2026-07-15' }],
    [1001, { earliest: '2026-06-16' }],
    [3, { earliest: '2026-06-16' }],
    [undefined, { earliest: '1926-06-15' }],
    ['99', { earliest: '1926-06-15' }],
  ])('with the behaviour %j', (defType, limits) => {
    const { find } = formWith([date(defType)])
    expect(dateLimits(find('date'), today)).toEqual(limits)
  })

  test.each([
    ['1001,1030', '', '2026-06-16'],
    ['1001,1030', '2026-07-01', '2026-07-01'],
    ['3', '', ''],
  ])('%s: a window puts its first day in place of none', (defType, known, filled) => {
    const { form, find, set } = formWith([date(defType)])
    set({ date: known })
    fillPresets(form, today)
    expect(find('date').subValue).toBe(filled)
  })
})
