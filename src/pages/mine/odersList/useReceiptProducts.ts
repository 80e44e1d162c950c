import { reactive } from 'vue'
import { prodSarverIP } from '@/config'
import { webUrl } from '@/handover'
import { $http, succeeded, type Envelope } from '@/http'
import { isOnTop, reLaunch } from '@/navigator'
import { hideWaiting, toast, showWaiting } from '@/prompts'
import type { Page } from '@/page'

interface Product {
  prodName: string
  prodCode: string
}

export type ReceiptProducts = ReturnType<typeof useReceiptProducts>

/** 长生 has pages of its own for the receipts and problem items of each product. The agent picks the product. */
export function useReceiptProducts(page: Page) {
  const choice = reactive({ shown: false, products: [] as Product[], position: 0 })

  async function open() {
    const address = prodSarverIP + '/api/product/productListByInsOrganCodeId'
    const call = $http.get<Envelope<Product[] | null>>(address, { insOrganCodeId: '8048' })
    const reply = await page.during(succeeded(call))
    if (reply) Object.assign(choice, { shown: true, products: reply.data ?? [] })
  }

  async function openPages() {
    const product = choice.products[choice.position]
    if (!product) return toast('请选择产品')
    showWaiting('加载中')
    const call = $http.get<Envelope<string>>(prodSarverIP + '/api/insured/getReceiptPath', {
      productCode: product.prodCode,
    })
    const reply = await succeeded(call).finally(hideWaiting)
    if (!reply || !choice.shown || !isOnTop(page)) return
    if (!reply.data) return toast('此产品暂无可回执保单')
    webUrl.write(reply.data)
    reLaunch('/pages/product/webTo?isCS=true')
  }

  return { choice, open, openPages }
}
