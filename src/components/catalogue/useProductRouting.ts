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
    hgShow: false,
    /** What is offered; its `strUrl` is the address to share. */
    hgItem: {} as CatalogueProduct,
    /** The address opens in the messenger only, not in the phone's browser. */
    onceWX: false,
  })

  function lifeInsurance(product: CatalogueProduct) {
    const route = routeProduct(product, hostedProduct(product.id), userInfo().agentCode)
    switch (route.to) {
      case 'web':
        return openWeb(route.address)
      case 'webInsure':
        webInfo.write({ url: route.address, ...product })
        return navigateTo('/pages/product/webToInsure')
      case 'popup':
        product.strUrl = route.address
        return Object.assign(popup, { hgShow: true, hgItem: product, onceWX: route.shareOnly })
      case 'detail':
        return navigateTo(`/pages/product/detail?id=${product.id}`)
    }
  }

  return { popup, lifeInsurance }
}
