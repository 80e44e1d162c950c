import { reactive } from 'vue'
import type { CatalogueProduct } from '@/domain/catalogue'
import { webInfo } from '@/handover'
import { navigateTo } from '@/navigator'
import { userInfo } from '@/session'
import { hostedProduct } from '@/sharing'
import { openWeb } from '@/web'
import { routeProduct } from './routeProduct'

/** The messenger popup of a page that lists products, and what a tap on a product does there. */
export function useProductRouting() {
  const popup = reactive({
    shown: false,
    product: {} as CatalogueProduct,
    /** Where it is sold. */
    address: '',
    /** The address opens in the messenger only, not in the phone's browser. */
    shareOnly: false,
  })

  function openProduct(product: CatalogueProduct) {
    const route = routeProduct(product, hostedProduct(product.id), userInfo().agentCode)
    switch (route.to) {
      case 'web':
        return openWeb(route.address)
      case 'webInsure':
        webInfo.write({ url: route.address, ...product })
        return navigateTo('/pages/product/webToInsure')
      case 'popup':
        return Object.assign(popup, { shown: true, product, address: route.address, shareOnly: route.shareOnly })
      case 'detail':
        return navigateTo(`/pages/product/detail?id=${product.id}`)
    }
  }

  return { popup, openProduct }
}
