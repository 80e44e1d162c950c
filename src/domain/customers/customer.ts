import { namedCodes, type Code, type NamedCode } from '../codes'

/** A customer of the agent's own book, as the customer service keeps it. */
export interface Customer {
  id: string
  /** Relatives share it. */
  familyId: string
  customerName: string
  customerCertType?: Code
  customerCertNum?: string
  customerSex?: Code
  /** "yyyy-mm-dd", often with a time behind it. */
  customerBirthday?: string
  /** A missing one may come as the text "null". */
  customerPhone?: string
  /** In centimetres and kilograms. */
  customerHeight?: string
  customerWeight?: string
  customerMaritalStatus?: Code
  customerEducation?: Code
  customerAddress?: string
  customerWorkAddress?: string
  customerSocialSecurity?: Code
  customerIncomeSource?: Code
  /** In yuan a year: the customer's income, the household's, and what the household spends. */
  customerIncome?: number | string
  customerFamilyIncom?: number | string
  customerFamilyOut?: number | string
}

export const idTypes = namedCodes(
  '1 身份证 | 2 护照 | 3 户口本 | 4 出生证明 | 5 港澳居民往来通行证 | 6 台湾往来大陆通行证 | 7 军人证 | 8 其他',
)
export const sexes = namedCodes('1 男 | 2 女')
export const maritalStates = namedCodes('1 未婚 | 2 已婚 | 3 离异 | 4 丧偶')
export const educations = namedCodes(
  '0 其他 | 1 小学 | 2 初中 | 3 高中 | 4 中专 | 5 专科 | 6 本科 | 7 硕士 | 8 博士 | 9 博士后',
)
export const socialSecurity = namedCodes('0 无 | 1 有')
export const incomeSources = namedCodes('1 工薪 | 2 私营 | 3 投资收入 | 4 银行存款 | 5 其他')

/** The kinds of cover that an agent looks for in a family. */
export const insureTypes: readonly NamedCode[] = namedCodes('1 重疾 | 2 意外 | 3 医疗 | 4 年金')
