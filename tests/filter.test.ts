import { describe, expect, test } from 'vitest'
import * as filter from '@/filter'

describe('lookup filters', () => {
  test.each([
    ['underwritingName', 8, '初始化'],
    ['underwritingName', '', '核保失败'],
    ['offerName', -1, '未报价'],
    ['offerName', '1', '报价成功'],
    ['offerName', 7, '报价失败'],
    ['policyState', 3, '出单成功'],
    ['policyState', '', ''],
    ['clientIdTypeName', 'T', '台湾居民来往大陆通行证'],
    ['clientIdTypeName', null, ''],
    ['clientGenderName', 0, '男'],
    ['clientGenderName', '', ''],
    ['trendTypeName', '5', '名片'],
    ['trendTypeName', undefined, '文章'],
    ['carInsurerName', 34359738368, '众城'],
    ['carInsurerName', '1,2', ''],
    ['carIdTypeName', 5, '港澳居民来往内地通行证'],
    ['carIdTypeName', '6', ''],
  ] as const)('%s of %o is %o', (name, code, label) => {
    expect(filter[name](code)).toBe(label)
  })
})

describe('value filters', () => {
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
  ])('tenThousand of %o is %o', (amount, shown) => {
    expect(filter.tenThousand(amount)).toBe(shown)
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
  ])('coverAmount of %o is %o', (amount, shown) => {
    expect(filter.coverAmount(amount)).toBe(shown)
  })

  test.each([
    ['null', ''],
    ['undefined', ''],
    [null, ''],
    [0, ''],
    ['0', '0'],
    ['nullable', 'nullable'],
    [7, 7],
  ])('orBlank of %o is %o', (value, shown) => {
    expect(filter.orBlank(value)).toBe(shown)
  })
})
