import { describe, expect, test } from 'vitest'
import { addYears, DateDiff, getAge } from '@/domain/age'
import { getBirthDay, getSexByID, validateCardNo } from '@/domain/idNumber'
import { addressTest, isRightName, regularMatch } from '@/domain/insure/formats'

describe('an id number', () => {
  test.each([
    ['11010519491231002X', 1],
    ['11010519491231002x', 1],
    ['110105194912310021', 0],
    ['11010519491231003X', 0],
    ['110105491231002', 1],
    ['110105490231002', 0],
    ['110105194902310010', 0],
    ['', 0],
  ])('%s is valid: %i', (idNumber, valid) => expect(validateCardNo(idNumber)).toBe(valid))

  test.each([
    ['11010519491231002X', '1949-12-31', 0],
    ['110105491231001', '1949-12-31', 1],
  ])('%s names birthday and sex', (idNumber, birthday, sex) => {
    expect([getBirthDay(idNumber), getSexByID(idNumber)]).toEqual([birthday, sex])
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
  expect([DateDiff('2026-03-01', '2026-02-28'), DateDiff('2024-02-28', '2024-03-01')]).toEqual([2, 3])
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
    expect([right, wrong].map((text) => regularMatch(limitType)?.test(text))).toEqual([true, false])
  })

  test.each(['2', '', undefined, '11'])('%j accepts everything', (limitType) =>
    expect(regularMatch(limitType)).toBeUndefined(),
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
