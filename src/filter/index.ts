import { clientIdTypes, clientSexes } from '@/domain/client'
import { carIdTypes, carInsurers, namedCodes, nameOfCode, type Code } from '@/domain/codes'
import { policyStates, underwritingResults } from '@/domain/directCars/policyList'
import { inTenThousands, readDecimal, roundMoney, writeDecimal, type Amount } from '@/domain/money'

const offerStates = namedCodes('-1 未报价 | 0 报价失败 | 1 报价成功')

const trendTypes = namedCodes('1 计划书 | 5 名片 | 6 文章 | 7 文章')

export const underwritingName = (code: Code) => nameOfCode(underwritingResults, code, '核保失败')
export const offerName = (code: Code) => nameOfCode(offerStates, code, '报价失败')
export const policyState = (code: Code) => nameOfCode(policyStates, code)
export const clientIdTypeName = (code: Code) => nameOfCode(clientIdTypes, code)
export const clientGenderName = (code: Code) => nameOfCode(clientSexes, code)
export const trendTypeName = (code: Code) => nameOfCode(trendTypes, code, '文章')
export const carInsurerName = (code: Code) => nameOfCode(carInsurers, code)
export const carIdTypeName = (code: Code) => nameOfCode(carIdTypes, code)

/** Whole amounts from 10000 on in units of 万, amounts with a point to two decimals. */
export function tenThousand(amount: Amount): Amount {
  const exact = readDecimal(amount)
  if (!exact) return amount
  if (exact.places > 0) return writeDecimal(roundMoney(exact))
  return exact.digits < 10000n ? amount : `${writeDecimal(inTenThousands(exact))}万`
}

/** What a cover pays, with thousands separators; 1 stands for one without an amount of its own. */
export function coverAmount(amount: Amount): string {
  const text = String(amount ?? '')
  if (text === '1') return '投保'
  return text.includes('.') ? text : text.replace(/\B(?=(\d{3})+$)/g, ',')
}

/** Hides what is missing, also where a service sends it as the text "null" or "undefined". */
export function orBlank<Value>(value: Value): Value | '' {
  return !value || value === 'null' || value === 'undefined' ? '' : value
}
