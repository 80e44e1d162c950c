import type { Code } from '../codes'
import { birthdayIn, isRightIdNumber } from '../idNumber'
import { codeOf } from './values'

/** What a text field accepts, by its `limitType`. Some look at the last character only. */
const formats: Record<string, RegExp> = {
  0: /^(\d{15}|\d{17}[\dXx])$/,
  1: /^\d{6}$/,
  3: /[A-Za-z]$/,
  4: /^\d+$/,
  5: /[A-Za-z\d]$/,
  6: /[1-9]$/,
  7: /[\u4e00-\u9fa5A-Za-z\d]$/,
  8: /^[A-Za-z\d]+([_|.-][A-Za-z\d]+)*@[A-Za-z\d]+([_|.-][A-Za-z\d]+)*\.[A-Za-z]{2,3}$/,
  9: /^1[3-9]\d{9}$/,
  10: /^0\d{2,3}-?\d{7,8}$/,
}

/** Nothing where any text will do. */
export const formatOf = (limitType: Code): RegExp | undefined => formats[String(limitType ?? '')]

/** Two Chinese characters or more; a dot may part them. */
export const isRightName = (name: string) => /^(?=..)[\u4e00-\u9fa5]+(·[\u4e00-\u9fa5]+)*$/.test(name)

/** Id cards and household registers have numbers that tell sex and birthday. The id type as it was chosen: "身份证:0". */
export const tellsPerson = (idType = '') => codeOf(idType) === '0' || idType.includes('户口')

/**
 * Whether an id of this type can't have the number, wherever that comes from. `birthday` is the one beside it: a number
 * that was refused when it was entered hasn't told its own.
 */
export const isWrongNumber = (idType?: string, idNo = '', birthday = birthdayIn(idNo)) =>
  tellsPerson(idType) && idNo !== '' && !(isRightIdNumber(idNo) && birthdayIn(idNo) === birthday)

export const isAccountNumber = (text: string) => /^[1-9]\d{12,18}$/.test(text)

const addressRules: [fits: (address: string) => boolean, text: string][] = [
  [(address) => !/(.)\1{5}/.test(address), '中同一个字连续出现不能超过5次，请检查'],
  [(address) => /[\d一二三四五六七八九十零壹贰叁肆伍陆柒捌玖拾]/.test(address), '必须包含至少一位数字。'],
  [(address) => /[\u4e00-\u9fa5]/.test(address), '必须包含汉字。'],
]

/** What is wrong with a detailed address, to be read after the field's name; empty when nothing is. */
export const addressTest = (address: string) => addressRules.find(([fits]) => !fits(address))?.[1] ?? ''
