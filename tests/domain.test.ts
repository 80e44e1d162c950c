import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { formFault, isMobileNumber, ofLength } from '@/domain/checks'
import { carInsurers, ethnicGroups, nameOfCode, sameCode } from '@/domain/codes'
import { dayAt, formatTime, plainDay, withoutTime } from '@/domain/date'
import {
  coverAmount,
  inTenThousands,
  readDecimal,
  roundMoney,
  shortAmount,
  writeDecimal,
  type Decimal,
} from '@/domain/money'
import { refuses, type InsurerConfig } from '@/domain/shie/settings'
import { throttle } from '@/domain/timing'

describe('codes', () => {
  test.each([
    [5, '5', true],
    [-1, '-1', true],
    [34359738368, '34359738368', true],
    ['', null, true],
    [undefined, '', true],
    [0, '', false],
    ['0', null, false],
    [0, undefined, false],
    ['00', '0', false],
  ])('%o and %o are the same code: %s', (a, b, same) => {
    expect(sameCode(a, b)).toBe(same)
    expect(sameCode(b, a)).toBe(same)
  })

  it('finds a name, or falls back', () => {
    expect(nameOfCode(carInsurers, 34359738368)).toBe('众城')
    expect(nameOfCode(carInsurers, '6')).toBe('')
    expect(nameOfCode(carInsurers, null, '未知')).toBe('未知')
  })

  it('keeps the ethnic groups at their standard positions', () => {
    const at = (position: number) => ethnicGroups[position - 1]
    expect([1, 10, 20, 30, 40, 50, 56].map(at)).toEqual(['汉', '朝鲜', '傈僳', '土', '普米', '塔塔尔', '基诺'])
    expect(new Set(ethnicGroups).size).toBe(56)
  })
})

describe('money', () => {
  const write = (amount: string | number, change: (exact: Decimal) => Decimal) =>
    writeDecimal(change(readDecimal(amount)!))

  test.each([
    [1.005, '1.01'],
    ['-1.005', '-1.01'],
    ['1.00499999999999999999', '1.00'],
    ['-0.004', '0.00'],
    ['-.5', '-0.50'],
    [7, '7.00'],
    ['90071992547409931.115', '90071992547409931.12'],
  ])('rounds %o to %s', (amount, rounded) => {
    expect(write(amount, roundMoney)).toBe(rounded)
  })

  test.each([
    [12345, '1.2345'],
    ['100000', '10'],
    [7, '0.0007'],
    ['-15000.50', '-1.50005'],
    [0, '0'],
  ])('writes %o as %s 万', (amount, written) => {
    expect(write(amount, inTenThousands)).toBe(written)
  })

  test.each([
    [15000, '1.5万'],
    [12345, '1.2345万'],
    ['10000', '1万'],
    [100000, '10万'],
    [9999, 9999],
    [0, 0],
    ['', ''],
    [null, null],
    ['不投保', '不投保'],
    [12.5, '12.50'],
    ['10000.5', '10000.50'],
    [123456.789, '123456.79'],
    [1.005, '1.01'],
  ])('shows %o at one glance as %o', (amount, shown) => {
    expect(shortAmount(amount)).toBe(shown)
  })

  test.each([
    [1234567, '1,234,567'],
    ['123456', '123,456'],
    [-123456, '-123,456'],
    [999, '999'],
    [1000, '1,000'],
    ['1234.5', '1234.5'],
    [1, '投保'],
    ['1', '投保'],
    [0, '0'],
    [null, ''],
  ])('shows a cover of %o as %o', (amount, shown) => {
    expect(coverAmount(amount)).toBe(shown)
  })

  test.each(['', null, undefined, 'abc', '-', '.', '1,000', '1.2.3', NaN, Infinity])(
    'reads no number in %o',
    (amount) => {
      expect(readDecimal(amount)).toBeUndefined()
    },
  )
})

describe('dates', () => {
  const morning = new Date(2024, 2, 5, 9, 7, 2, 45)
  const midnight = new Date(2024, 11, 25, 0, 30)
  const noon = new Date(2024, 3, 1, 12, 0)

  test.each([
    [morning, 'yyyy-MM-dd hh:mm:ss', '2024-03-05 09:07:02'],
    [morning, 'yy-M-d h a', '24-3-5 9 上午'],
    [morning, 'MMM ddd S q', '03 05 45 1'],
    [morning, 'd/d yyyy yyyy SS aa', '5/d 2024 yyyy 45S 上午a'],
    [midnight, 'h HH A q', '12 00 AM 4'],
    [noon, 'h H a A q', '12 12 下午 PM 2'],
  ])('writes %s as %s', (date, pattern, text) => {
    expect(formatTime(date, pattern)).toBe(text)
  })

  it('takes the date of the phone, not of Greenwich', () => {
    vi.stubEnv('TZ', 'Asia/Shanghai')
    const time = Date.UTC(2024, 1, 29, 16, 30)
    expect([time, String(time), '', null].map(dayAt)).toEqual(['2024-03-01', '2024-03-01', '', ''])
  })

  test.each([
    ['2024-12-25 09:07:02', '2024-12-25', '2024-12-25'],
    ['2024/3/5 10:00', '2024/3/5', '2024-03-05'],
    [null, '', ''],
  ])('the day of %o is %o, and written as the app does %o', (time, day, plain) => {
    expect([withoutTime(time), plainDay(time)]).toEqual([day, plain])
  })
})

describe('checks', () => {
  test.each([
    ['13800138000', true],
    ['19912345678', true],
    ['12800138000', false],
    ['1380013800', false],
    ['138001380001', false],
    ['+8613800138000', false],
    ['', false],
  ])('%o is a mobile number: %s', (phone, available) => {
    expect(isMobileNumber(phone)).toBe(available)
  })

  it('tells the first fault of a form', () => {
    const rules = [
      { field: 'password', fits: ofLength(6, 10), fault: '密码' },
      { field: 'phone', fits: isMobileNumber, fault: '手机号' },
    ]
    const phone = '13800138000'
    expect(formFault({ password: '12345', phone: '' }, rules)).toBe('密码')
    expect(formFault({ phone }, rules)).toBe('密码')
    expect(formFault({ password: '12345678901', phone }, rules)).toBe('密码')
    expect(formFault({ password: '123456', phone: '138' }, rules)).toBe('手机号')
    expect(formFault({ password: '123456', phone }, rules)).toBeUndefined()
    expect(formFault({ password: '1234567890', phone }, rules)).toBeUndefined()
  })

  test.each([
    ['no rules', [], false],
    [
      'every rule met',
      [
        { key: 'score', value: 3 },
        { key: 'use', value: 'A' },
      ],
      true,
    ],
    [
      'one rule not met',
      [
        { key: 'score', value: 3 },
        { key: 'use', value: 'B' },
      ],
      false,
    ],
    ['a factor the car lacks', [{ key: 'age', value: '' }], false],
    ['null in the place of rules', undefined, false],
    ['only a second entry fits', [{ key: 'score', value: 4 }], false],
  ])('a car is refused by its insurer: %s', (_, rules, refused) => {
    const car = [
      { extKey: 'score', extName: '评分', extValue: '3' },
      { extKey: 'score', extName: '评分', extValue: '4' },
      { extKey: 'use', extName: '用途', extValue: 'A' },
    ]
    expect(refuses({ underWritingLimitRules: rules } as InsurerConfig, car)).toBe(refused)
  })
})

describe('throttle', () => {
  beforeEach(() => {
    vi.useFakeTimers()
  })

  it('lets one call through in each wait', () => {
    const calls: string[] = []
    const submit = throttle((name: string) => {
      calls.push(name)
    }, 2000)

    submit('first')
    expect(calls).toEqual(['first'])
    vi.advanceTimersByTime(1999)
    submit('too early')
    vi.advanceTimersByTime(1)
    submit('second')
    expect(calls).toEqual(['first', 'second'])
  })
})
