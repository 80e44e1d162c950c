import type { SavedApplication } from '../application/saved'
import { savedProduct } from '../facts/risks'
import { payableTotal } from '../trial/total'

/** What a saved application costs, in yuan. Its preview may tell the cover in its place. */
export function premiumOf({ productId = '', apiRateComputeVO }: Partial<SavedApplication>) {
  return apiRateComputeVO ? String(payableTotal(savedProduct(productId, apiRateComputeVO)) ?? '') : ''
}
