import { namedCodes, type NamedCode } from '../codes'

/* Codes of the personnel records. */

/** Political status, numbered as in GB/T 4762. */
export const politicalOutlooks = namedCodes(`
  1 中国共产党党员
  2 中国共产党预备党员
  3 中国共产主义青年团团员
  4 中国国民党革命委员会会员
  5 中国民主同盟盟员
  6 中国民主建国会会员
  7 中国民主促进会会员
  8 中国农工民主党党员
  9 中国致公党党员
  10 九三学社社员
  11 台湾民主自治同盟盟员
  12 无党派民主人士
  13 群众
`)

export const educationLevels = namedCodes('1 博士 | 2 硕士 | 3 本科 | 4 大专 | 5 高中 | 6 初中 | 7 初中 | 8 中专')

/** Marital status, numbered as in GB/T 2261.2. */
export const maritalStatuses = namedCodes(`
  10 未婚
  20 已婚
  21 初婚
  22 再婚
  23 复婚
  30 丧偶
  40 离婚
  90 未说明的婚姻状况
`)

export const health = namedCodes('1 健康 | 2 良好 | 3 不良')

/** The records hold numbers, some as texts such as "07". */
export const textOf = (codes: NamedCode[], code: unknown) =>
  codes.find((row) => Number(row.code) === Number(code))?.name ?? ''
