import type { RiskClause } from '../trial/product'

/** What has to be read: marked once the agent has opened it. */
interface Reading {
  ynRequire?: boolean
}

/** Stands in the product: each price brings the clauses anew, and unread. */
export type ProductClause = RiskClause & Reading

export interface Agreement extends Reading {
  protocolName: string
  /** The address of a web page, or HTML. */
  protocolContent: string
}

/** What the agent agrees to before an application goes on, beside the product's clauses. */
export interface Consent {
  /** The box is ticked. */
  ifAllOnreadly: boolean
  agreementArr: Agreement[]
}

export const isAddress = (text = '') => /^https?:\/\//i.test(text)

export const markRead = (readings: Reading[] = []) => readings.forEach((reading) => (reading.ynRequire = true))

export function consentSentence(agreements: Agreement[]) {
  const names = ['产品条款', ...agreements.map(({ protocolName }) => protocolName)]
  return `我已认真阅读${names.map((name) => name + '、').join('')}并同意下述协议约定。`
}
