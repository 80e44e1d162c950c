import { ref, shallowRef } from 'vue'
import { prodSarverIP } from '@/config'
import type { SavedApplication } from '@/domain/application/saved'
import { savedSections } from '@/domain/facts/items'
import { riskFacts, savedProduct } from '@/domain/facts/risks'
import { paysMonthly } from '@/domain/trial/choices'
import { $http, succeeded, type Envelope } from '@/http'
import type { Page } from '@/page'

function preview(application: SavedApplication) {
  const { productId, apiRateComputeVO: priced, isShowAmount } = application
  return {
    risks: riskFacts(productId, priced, isShowAmount),
    sections: savedSections(application),
    product: savedProduct(productId, priced),
    monthly: paysMonthly(priced.mainRisk),
  }
}

/** A saved application, to be read. */
export function useMyOrderDetail(page: Page) {
  const application = shallowRef<ReturnType<typeof preview>>()
  const isMissed = ref(false)

  async function load() {
    isMissed.value = false
    const body = { insuredId: page.query.id }
    const call = $http.post<Envelope<SavedApplication>>(prodSarverIP + '/api/insured/insuredInfo', body)
    const reply = await page.during(succeeded(call))
    if (reply) application.value = preview(reply.data)
    else isMissed.value = true
  }

  page.onLoad(load)
  return { application, isMissed, load }
}
