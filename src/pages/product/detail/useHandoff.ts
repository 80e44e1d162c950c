import { ref } from 'vue'
import { agencyOrigin, productServer, serviceRoot } from '@/config'
import { insurerRule } from '@/insurers'
import { afterConcern, applicationPage, handedOver, hasNotice } from '@/domain/trial/handoff'
import type { Product } from '@/domain/trial/product'
import { beginSale, informUrl, sale } from '@/handover'
import { wanted } from '@/http'
import { isOnTop, navigateTo } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { productService } from '@/services'
import { openWeb } from '@/web'
import type { usePrice } from './usePrice'

/** "立即投保": from the priced product to its application, past the insurer's tip and the product's notice. */
export function useHandoff(page: Page, product: Product, price: ReturnType<typeof usePrice>) {
  /** Once shown, the tip stays until the page is left. */
  const tipShown = ref(false)
  const noticeShown = ref(false)
  let waiting = false

  /** The application begins with what the agent has chosen here. */
  function store() {
    const { productInfo, productInfo1 } = handedOver(product)
    sale.productInfo.write(productInfo)
    sale.productInfo1.write({ ...productInfo1, bannerList: bannerOf(product) })
  }

  async function insure() {
    // What was changed last counts, and its price may stop the sale.
    hideBoard()
    const pricing = price.settled()
    if (pricing) {
      // A double tap waits for it once.
      if (waiting) return
      waiting = true
      await page.during(pricing).finally(() => (waiting = false))
    }
    if (!isOnTop(page)) return
    if (price.computeTip.value) return toast(price.computeTip.value)
    // Nobody has seen yet what became of the amount.
    if (pricing && price.corrected()) return
    if (insurerRule(product.insOrganCodeId).purchaseTip && !tipShown.value) {
      tipShown.value = true
      return
    }
    beginSale()
    sale.healthType.write(String(product.healthType ?? ''))
    store()
    if (hasNotice(product)) noticeShown.value = true
    else navigateTo(applicationPage(product))
  }

  /** "无": nothing in the notice applies. */
  function denyNotice() {
    noticeShown.value = false
    navigateTo(applicationPage(product, true))
  }

  /** "有/部分有" */
  function confirmNotice() {
    noticeShown.value = false
    switch (afterConcern(product)) {
      case 'application':
        return navigateTo(applicationPage(product, true))
      case 'questionnaire':
        return openQuestionnaire()
      case 'refusal':
        return toast('您不符合投保条件')
      case 'webNotice':
        return openWebNotice(product.outerLink)
    }
  }

  async function openQuestionnaire() {
    const reply = await productService(page).get<{ redirectPage: string }>('/zhongAn/questionnaireId')
    const address = wanted(reply, reply?.data?.redirectPage)
    if (address && isOnTop(page)) openWebNotice(address)
  }

  function openWebNotice(address = '') {
    informUrl.write(address)
    navigateTo('/pages/inform/informWV')
  }

  /** The notice that the insurer's customers get, in the agency's viewer. */
  function openCustomerNotice() {
    const folder = insurerRule(product.insOrganCodeId).purchaseTip?.folder
    const file = `${productServer}/file/pdf/${folder}/${product.id}/Norvane保险销售有限责任公司客户告知书.pdf`
    openWeb(`${agencyOrigin}/norvane/pdf/pdf.html?file=${file}`)
  }

  page.onShow(() => {
    noticeShown.value = false
  })

  return { tipShown, noticeShown, insure, denyNotice, confirmNotice, openCustomerNotice }
}

/** The pictures at the top of the page. */
export function bannerOf({ bannerImageUrl }: Product) {
  return bannerImageUrl ? [{ imgUrl: serviceRoot + bannerImageUrl, type: 'img' }] : []
}
