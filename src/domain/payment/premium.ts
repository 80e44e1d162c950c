import type { SavedApplication } from '../application/saved'
import { savedProduct } from '../facts/risks'
import type { Amount } from '../money'
import { payableTotal } from '../trial/total'

/** A sum to be paid, as it is read first; empty where there is none. Services that don't know it may say 0. */
export const payable = (sum: Amount) => (Number(sum || 0) === 0 ? '' : String(sum))

/** What a saved application costs, in yuan; empty where it doesn't tell. Its preview may tell the cover in its place. */
export function premiumOf({ productId = '', apiRateComputeVO: priced }: Partial<SavedApplication> = {}) {
  if (!priced || !payable(priced.computeResult)) return ''
  return payable(payableTotal(savedProduct(productId, priced)))
}
