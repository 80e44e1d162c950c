import { sameCode } from '@/domain/codes'
import { insurerRule } from '@/insurers'
import type { Region } from '@/domain/regions'
import type { Product } from '@/domain/trial/product'
import type { Page } from '@/page'
import { toast } from '@/prompts'
import { productService } from '@/services'
import { regionPath, requestRegions } from './requests'

/** The places that the product's form knows. */
export function useRegions(page: Page, product: Product) {
  const trees = new Map<string, Region[]>()
  const homeId = () => (sameCode(product.productType, 0) ? '2' : product.id)
  const bankId = () => insurerRule(product.insOrganCodeId).bankRegions ?? homeId()

  const keep = (prodId: string, tree?: Region[]) => tree && trees.set(prodId, tree)

  function load() {
    const ids = new Set([homeId(), bankId()])
    return Promise.all([...ids].map(async (id) => keep(id, await requestRegions(id))))
  }

  /** What hasn't come by now is asked for once more. */
  async function regionsOf(isOfBank: boolean) {
    const id = isOfBank ? bankId() : homeId()
    if (!trees.get(id)?.length) {
      const reply = await productService(page).post<Region[]>(regionPath, { prodId: id })
      if (reply && !reply.data?.length) toast('暂无可选地区')
      keep(id, reply?.data)
    }
    return trees.get(id) ?? []
  }

  return { load, regionsOf }
}
