import { productServer, serviceRoot } from '@/config'
import { completeProduct, type CatalogueProduct } from '@/domain/catalogue'
import { formBody, http } from '@/http'
import { usePagedList } from '../usePagedList'

/** What is empty or missing doesn't narrow the list. */
interface ProductFilter {
  /** "X" the newest, "R" the hottest, or the code of a product type. */
  modeType?: string
  /** Non-car, personal or channel business: "1", "2" or "3". */
  prodSort?: string
  insOrganCodeId?: string
  prodName?: string
}

/** What can be listed: all that the agent may sell, or what can stand in a proposal book. */
type Source = 'myProductList' | 'productPlanList'

/** The first `size` products of the catalogue that pass a filter. */
export function useProductList(size = 100, source: Source = 'myProductList') {
  return usePagedList<CatalogueProduct, ProductFilter>(
    (request) => http.post(`${productServer}/api/product/${source}`, { ...request }, formBody),
    { size, onlyFirst: true, rows: ({ list = [] }) => list.map((product) => completeProduct(product, serviceRoot)) },
  )
}
