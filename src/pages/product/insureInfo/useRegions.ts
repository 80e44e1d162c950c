import { sameCode } from '@/domain/codes'
import { insurerRule } from '@/insurers'
import type { Region } from '@/domain/regions'
import type { Product } from '@/domain/trial/product'
import type { Page } from '@/page'
import { requestRegions } from './requests'

/** The places that the product's form knows. */
export function useRegions(page: Page, product: Product) {
  const trees = new Map<string, Region[]>()
  const homeId = () => (sameCode(product.productType, 0) ? '2' : product.id)
  const bankId = () => insurerRule(product.insOrganCodeId).bankRegions ?? homeId()

  async function request(prodId: string) {
    const tree = await requestRegions(prodId)
    if (tree) trees.set(prodId, tree)
  }

  const load = () => Promise.all([...new Set([homeId(), bankId()])].map(request))

  /** What hasn't come by now is asked for once more. */
  async function regionsOf(isOfBank: boolean) {
    const id = isOfBank ? bankId() : homeId()
    if (!trees.has(id)) await page.during(request(id))
    return trees.get(id) ?? []
  }

  return { load, regionsOf }
}
