import { sameCode, type Code } from '../codes'
import { sumMoney } from '../money'
import type { DirectQuote } from './quote'

/** What an insurer says to a request. */
export interface Price {
  text: string
  isQuoted: boolean
  /** Of the offer that tells more. */
  quoteId: string
}

const refused = { text: '报价失败', isQuoted: false }

/** What the car service answers when it is asked for a price; nothing if it didn't. */
export interface PriceReply {
  code: Code
  data?: string | Partial<DirectQuote>
}

export function priceIn({ code, data }: PriceReply = { code: '' }): Price {
  if (!data || typeof data === 'string') return { ...refused, quoteId: '' }
  const quoteId = String(data.fromId ?? '')
  const covers = data.carRiskInfos
  const isAnswer = sameCode(code, 200) && sameCode(data.businessStatus, 1)
  // Only as a number is it a state.
  if (isAnswer && covers?.quoteStatus === -1) return { text: '未报价', isQuoted: false, quoteId }
  if (!isAnswer || covers?.quoteStatus !== 1) return { ...refused, quoteId }
  const { mtplPremium, motorPremium, taxPremium } = covers
  return { text: sumMoney([mtplPremium, motorPremium, taxPremium]), isQuoted: true, quoteId }
}
