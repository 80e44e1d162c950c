import { reactive } from 'vue'
import { webUrl } from '@/handover'
import { isOnTop, reLaunch } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { productService } from '@/services'

interface Product {
  prodName: string
  prodCode: string
}

export type ReceiptProducts = ReturnType<typeof useReceiptProducts>

/** 长生 has pages of its own for the receipts and problem items of each product. The agent picks the product. */
export function useReceiptProducts(page: Page) {
  const choice = reactive({ shown: false, products: [] as Product[], position: 0 })

  const service = productService(page)

  async function open() {
    const path = '/api/product/productListByInsOrganCodeId'
    const reply = await service.get<Product[] | undefined>(path, { insOrganCodeId: '8048' })
    if (reply) Object.assign(choice, { shown: true, products: reply.data ?? [] })
  }

  async function openPages() {
    const product = choice.products[choice.position]
    if (!product) return toast('请选择产品')
    const reply = await service.get<string>('/api/insured/getReceiptPath', { productCode: product.prodCode })
    if (!reply || !choice.shown || !isOnTop(page)) return
    if (!reply.data) return toast('此产品暂无可回执保单')
    webUrl.write(reply.data)
    reLaunch('/pages/product/webTo?isCS=true')
  }

  return { choice, open, openPages }
}
