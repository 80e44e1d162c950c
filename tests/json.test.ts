import { expect, test } from 'vitest'
import { orBlank, parseList, readJson, readReply, withNulls, writeJson } from '@/domain/json'

test('what is null reads as undefined, and goes back as null', () => {
  const text = '{"name":null,"list":[{"amount":null,"count":0}],"kept":""}'
  const record = readJson(text) as object
  expect(record).toStrictEqual({ name: undefined, list: [{ amount: undefined, count: 0 }], kept: '' })
  expect(withNulls(record)).toStrictEqual(JSON.parse(text))
  expect(readJson(writeJson(record))).toStrictEqual(record)
  expect(readJson('null')).toBeUndefined()
})

test('a service’s empty rows are none, and its text “null” says nothing; what the app kept is as it was', () => {
  const text = '{"cars":[null,{"plate":"null"}],"photos":[null],"days":["1",null,"3"],"none":"null"}'
  expect(readReply(text)).toStrictEqual({
    cars: [{ plate: undefined }],
    photos: [],
    days: ['1', undefined, '3'],
    none: undefined,
  })
  expect(withNulls(readJson(text) as object)).toStrictEqual(JSON.parse(text))
})

test.each([
  ['[{"PayType":"1"}]', [{ PayType: '1' }]],
  ['[null]', []],
  ['{}', []],
  ['[{"PayType"', []],
  ['出险', []],
  [undefined, []],
])('the list in %s is read', (text, rows) => {
  expect(parseList(text)).toEqual(rows)
})

test.each([
  ['null', ''],
  ['undefined', ''],
  [null, ''],
  [0, ''],
  ['0', '0'],
  ['nullable', 'nullable'],
  [7, 7],
])('of %o is shown %o', (value, shown) => {
  expect(orBlank(value)).toBe(shown)
})
