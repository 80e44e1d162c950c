import { computed, reactive } from 'vue'
import { useRecord } from '@/components/useRecord'
import { serviceRoot } from '@/config'
import { sameCode } from '@/domain/codes'
import { productRule } from '@/domain/productRules'
import { insurerRule } from '@/insurers'
import type { Product } from '@/domain/trial/product'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { productService } from '@/services'
import { userInfo } from '@/session'
import { agreesToShare, hostedProduct, shareLink } from '@/sharing'
import { bannerOf, useHandoff } from './detail/useHandoff'
import { usePrice } from './detail/usePrice'

/** One product of the catalogue: what it covers and what it costs, up to the application for it. */
export function useDetail(page: Page) {
  const product = reactive<Product>({ id: '' })
  const price = usePrice(page, product)
  const handoff = useHandoff(page, product, price)

  async function open() {
    const body = { productId: product.id }
    const reply = await productService(page).form<Product>('/api/product/productDetailsInit', body)
    if (!reply?.data) return
    Object.assign(product, reply.data, { minBirthday: '', maxBirthday: '' })
    page.bar.title = product.prodName ?? ''
    if (sameCode(product.isShare, 1)) page.bar.buttons = []
    price.askFirst()
    // Nothing is shown before the first trial has ended.
    await price.settled()
    return product
  }

  const { state, load } = useRecord(() => page.during(open()))

  async function share() {
    if (!product.prodName || !(await agreesToShare())) return
    const { agentName = '', agentCode = '' } = userInfo()
    shareLink(page, {
      href: hostedProduct(product.id),
      title: `${product.prodName}请您投保`,
      summary: `【Norvane保险请您投保】代理人：${agentName} 工号：${agentCode}`,
      imageUrl: product.shareImageUrl && serviceRoot + product.shareImageUrl,
    })
  }

  function openPlan() {
    const { id, prodName = '', prodSort, insOrganCodeId } = product
    const codes = { prodSort: String(prodSort ?? ''), insOrganCodeId: String(insOrganCodeId ?? '') }
    navigateTo('/pages/threeP/prospectus/index', { productId: id, prodName, ...codes })
  }

  const banner = computed(() => bannerOf(product))
  const isPriced = computed(() => !productRule(product.id).withoutTrial)
  const showsProtections = computed(() => isPriced.value && !insurerRule(product.insOrganCodeId).hidesProtections)

  page.onLoad(({ id }) => {
    product.id = id
    load()
  })
  page.onBarButton(share)

  return { product, state, load, price, banner, isPriced, showsProtections, openPlan, handoff }
}
