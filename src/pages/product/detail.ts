import { computed, reactive, ref } from 'vue'
import { useTrial } from '@/components/trial/useTrial'
import { imageSarverIP, prodSarverIP } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { productRule } from '@/domain/productRules'
import { insurerRule } from '@/insurers'
import { parameterType, type Product } from '@/domain/trial/product'
import { $http, formBody, succeeded, type Envelope } from '@/http'
import { isOnTop, navigateTo } from '@/navigator'
import { showNotice, tell } from '@/notices'
import type { Page } from '@/page'
import { userInfo } from '@/session'
import { agreesToShare, hostedProduct, shareLink } from '@/sharing'
import { bannerOf, useHandoff } from './detail/useHandoff'

/** One product of the catalogue: what it covers and what it costs, up to the application for it. */
export function useDetail(page: Page) {
  const product = reactive<Product>({ id: '' })
  /** Nothing is shown before the first price, unless the service can't be reached for it. */
  const state = ref<'loading' | 'shown' | 'refused'>('loading')

  const { computeTip, monthly, trial, settled } = useTrial(page, product, {
    delay: 300,
    showFault: (text) => showNotice(text, { duration: 2000 }),
  })
  const handoff = useHandoff(page, product, { computeTip, settled })

  async function load(productId: string) {
    product.id = productId
    const address = prodSarverIP + '/api/product/productDetailsInit'
    const reply = await succeeded($http.post<Envelope<Product>>(address, { productId }, formBody))
    if (!reply) {
      state.value = 'refused'
      return page.isLoading(false)
    }
    Object.assign(product, reply.data, { minBirthday: '', maxBirthday: '' })
    page.bar.title = product.prodName ?? ''
    if (sameCode(product.isShare, 1)) page.bar.buttons = []
    await priceFirst()
  }

  async function priceFirst() {
    const { end } = await trial({ first: true })
    state.value = end === 'refused' ? 'refused' : 'shown'
    if (end === 'priced') handoff.keepFirstTrial()
  }

  /** `changedType`: which kind of choice the agent has just made, where it matters. */
  async function productTrial(changedType?: Code) {
    const { end, validateMsg } = await trial()
    if (validateMsg) showNotice(validateMsg)
    const frequencyChanged = sameCode(changedType, parameterType.paymentFrequency)
    if (end === 'priced' && frequencyChanged && monthly.value && isOnTop(page)) {
      tell(`本次险种分12期，每期${product.computeResult}元。`)
    }
  }

  async function share() {
    if (!product.prodName || !(await agreesToShare())) return
    const { agentName = '', agentCode = '' } = userInfo()
    shareLink({
      href: hostedProduct(product.id),
      title: `${product.prodName}请您投保`,
      summary: `【Norvane保险请您投保】代理人：${agentName} 工号：${agentCode}`,
      imageUrl: product.shareImageUrl && imageSarverIP + product.shareImageUrl,
    })
  }

  function openPlan() {
    const { id, prodName = '', prodSort } = product
    navigateTo('/pages/threeP/prospectus/index', { productId: id, prodName, prodSort: String(prodSort ?? '') })
  }

  const banner = computed(() => bannerOf(product))
  const isPriced = computed(() => !productRule(product.id).withoutTrial)
  const showsProtections = computed(() => isPriced.value && !insurerRule(product.insOrganCodeId).hidesProtections)

  page.onLoad(({ id }) => load(id))
  page.onBarButton(share)

  return { product, state, monthly, banner, isPriced, showsProtections, priceFirst, productTrial, openPlan, handoff }
}
