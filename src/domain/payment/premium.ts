import type { SavedApplication } from '../application/saved'
import { savedProduct } from '../facts/risks'
import { shownTotal } from '../trial/total'

/** What a saved application costs, in yuan: the same as its preview tells. */
export function premiumOf({ productId = '', apiRateComputeVO }: Partial<SavedApplication>) {
  return apiRateComputeVO ? String(shownTotal(savedProduct(productId, apiRateComputeVO)) ?? '') : ''
}
