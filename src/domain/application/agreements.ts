import type { RiskClause } from '../trial/product'

export interface Agreement {
  protocolName: string
  /** The address of a web page, or HTML. */
  protocolContent?: string
  /** The agent has opened it. */
  ynRequire?: boolean
}

/**
 * What the agent agrees to before an application goes on. The product's clauses belong to it as well; they stand in the
 * product, and each price brings them anew, unread.
 */
export interface Consent {
  /** The box is ticked. */
  ifAllOnreadly: boolean
  agreementArr: Agreement[]
}

/** Where the agent consents, as refusals name it. */
export const consentPlace = { id: 'consent' }

export const markRead = (documents: (Agreement | RiskClause)[]) =>
  documents.forEach((document) => (document.ynRequire = true))

export function consentSentence(agreements: Agreement[]) {
  const names = ['产品条款', ...agreements.map(({ protocolName }) => protocolName)]
  return `我已认真阅读${names.map((name) => name + '、').join('')}并同意下述协议约定。`
}

/** What the agent has yet to read or to agree to; `colon` parts the words from the name of an agreement. */
export function consentFault({ ifAllOnreadly, agreementArr }: Consent, clauses: RiskClause[] = [], colon = '') {
  if (!ifAllOnreadly) return '请阅读并同意协议约定!'
  if (clauses.some(({ ynRequire }) => !ynRequire)) return '请阅读产品条款'
  const unread = agreementArr.find(({ ynRequire }) => !ynRequire)
  return unread && `请阅读${colon}${unread.protocolName}`
}
