import { ref, shallowReactive } from 'vue'
import { useProductList } from '@/components/catalogue/useProductList'
import { useProductRouting } from '@/components/catalogue/useProductRouting'
import { usePagedList } from '@/components/usePagedList'
import { productServer } from '@/config'
import { productKinds, productTypes } from '@/domain/catalogue'
import { http, type Envelope } from '@/http'
import type { Page } from '@/page'

interface Insurer {
  insOrganCodeId: string
  insOrganName: string
}
const allInsurers: Insurer = { insOrganCodeId: '', insOrganName: '全部公司' }

/** Without a reply the products of all insurers are shown: no need to trouble the agent. */
const askInsurers = () =>
  http
    .post<Envelope<Insurer[]>>(productServer + '/api/product/selectProdName')
    .catch((failure) => console.warn('insurers', failure))

export function useCatalogue(page: Page) {
  const { popup, openProduct } = useProductRouting()
  const products = useProductList()
  const all = { type: productTypes[0], kind: productKinds[0], insurer: allInsurers }
  const chosen = shallowReactive({ ...all })
  const insurers = usePagedList(askInsurers, { rows: (insurers) => [allInsurers, ...insurers] })
  const showInsurers = ref(false)

  function loadProducts() {
    const { modeType } = chosen.type
    const { prodSort } = chosen.kind
    const { insOrganCodeId } = chosen.insurer
    products.clear()
    return products.start({ modeType, insOrganCodeId, prodSort })
  }

  function choose(choice: Partial<typeof chosen>) {
    Object.assign(chosen, choice)
    return loadProducts()
  }

  const showAll = () => choose(all)

  function chooseType(type: typeof chosen.type) {
    return type === chosen.type ? products.retry() : choose({ type })
  }

  function openInsurers() {
    showInsurers.value = true
    return insurers.retry()
  }

  page.onLoad(() => insurers.start())
  page.onShow(insurers.retry)
  page.onReady(() => {
    // The filters can be used while the first products are on their way.
    return loadProducts()
  })

  return { chosen, insurers, showInsurers, openInsurers, products, popup, choose, chooseType, showAll, openProduct }
}
