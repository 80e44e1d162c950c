import { nameCodes } from './labels'
import { emptyQuoteForm, type QuoteForm } from './quoteForm'
import type { DictionaryRow } from './settings'

/** What a new quote takes over from an order. */
const taken = [
  'sameToApplicant',
  'sameToCarOwner',
  'applicantInfo',
  'insuredInfo',
  'carInfo',
  'carTaxInfo',
  'ownerInfo',
  'coverageList',
  'biBeginDate',
  'ciBeginDate',
] as const

/** An order as the platform tells it. */
export interface EarlierOrder extends Partial<Pick<QuoteForm, (typeof taken)[number]>> {
  bizInfo?: { cityCode?: string }
}

/** Nothing stays of what the form had there, also where the order says nothing. */
export function takeOrder(form: QuoteForm, order: EarlierOrder, dictionary: DictionaryRow[]) {
  const empty = emptyQuoteForm()
  for (const field of taken) Object.assign(form, { [field]: order[field] ?? empty[field] })
  // Told of the dates that the order's have replaced.
  form.ciDateAtOnce = form.biDateAtOnce = false
  // Whom it names without a word about it may be somebody else.
  form.sameToCarOwner = order.sameToCarOwner ?? !order.applicantInfo
  form.sameToApplicant = order.sameToApplicant ?? !order.insuredInfo
  nameCodes(form, dictionary)
}
