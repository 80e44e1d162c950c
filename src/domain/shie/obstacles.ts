import { factorsOf, type QuoteRow } from './quotes'
import { configOf, refuses, type InsurerConfig } from './settings'

type Quote = Pick<QuoteRow, 'configId' | 'policyExtInfo'>

/** Its insurer isn't on offer any more, or not with that sales account. */
export const isExpired = ({ configId }: Quote, insurers: InsurerConfig[]) => !configOf(insurers, configId)

/** Its insurer doesn't take such a car. */
export function isRefused(quote: Quote, insurers: InsurerConfig[]) {
  const insurer = configOf(insurers, quote.configId)
  return insurer !== undefined && refuses(insurer, factorsOf(quote))
}

/**
 * What keeps a quote from underwriting, in the words for the agent. Without any insurers every quote is expired; who lets
 * them pass then doesn't ask.
 */
export function obstacleTo(quote: Quote, insurers: InsurerConfig[]) {
  if (isExpired(quote, insurers)) return '保单已失效'
  if (isRefused(quote, insurers)) return '此车保司拒保'
}
