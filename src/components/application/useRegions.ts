import { productServer } from '@/config'
import { sameCode } from '@/domain/codes'
import type { Region } from '@/domain/regions'
import type { Product } from '@/domain/trial/product'
import { http, RequestFailure, type Envelope } from '@/http'
import { insurerRule } from '@/insurers'
import type { Page } from '@/page'
import { toast } from '@/prompts'
import { productService } from '@/services'

const path = '/api/InsuredArea/selectArea'

/** Gets them ahead of time, without covering the form. Nothing, and no word, when they don't come. */
async function fetchAhead(prodId: string) {
  try {
    const result = await http.post<Envelope<Region[]>>(productServer + path, { prodId })
    if (sameCode(result?.data?.code, 200)) return result!.data.data
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
  }
}

/** The places that the product's form knows. */
export function useRegions(page: Page, product: Product) {
  const trees = new Map<string, Region[]>()
  const homeId = () => (sameCode(product.productType, 0) ? '2' : product.id)
  const bankId = () => insurerRule(product.insOrganCodeId).bankRegions ?? homeId()

  const keep = (prodId: string, tree?: Region[]) => tree && trees.set(prodId, tree)

  function load() {
    const ids = new Set([homeId(), bankId()])
    return Promise.all([...ids].map(async (id) => keep(id, await fetchAhead(id))))
  }

  /** What hasn't come by now is asked for once more. */
  async function regionsOf(isOfBank: boolean) {
    const id = isOfBank ? bankId() : homeId()
    if (!trees.get(id)?.length) {
      const reply = await productService(page).post<Region[]>(path, { prodId: id })
      if (reply && !reply.data?.length) toast('暂无可选地区')
      keep(id, reply?.data)
    }
    return trees.get(id) ?? []
  }

  return { load, regionsOf }
}
