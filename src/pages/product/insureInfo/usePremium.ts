import { ref } from 'vue'
import { prodSarverIP } from '@/config'
import { sameCode } from '@/domain/codes'
import type { FormStep } from '@/domain/application/edit'
import type { InsureForm } from '@/domain/application/form'
import { missPrice, prepareTrial, takePrice } from '@/domain/application/recompute'
import { paysMonthly } from '@/domain/trial/choices'
import type { TrialReply } from '@/domain/trial/product'
import { sale } from '@/handover'
import { $http, RequestFailure, type Envelope } from '@/http'
import type { Page } from '@/page'

/** Answers to the health notice don't outlive a change of the persons. */
function forgetNoticeAnswers() {
  sale.informData.remove()
  const saved = sale.insuredInfo.read()
  if (saved) sale.insuredInfo.write({ ...saved, apiHealthNoticeVoList: [] })
}

/** A tap that leaves a field reaches what it was meant for, before the page is covered. */
const tapDone = () => new Promise((resolve) => setTimeout(resolve))

/** Prices the application. Trials don't wait for one another: the reply that arrives last decides. */
export function usePremium(page: Page, form: InsureForm, follow: (steps: FormStep[]) => void) {
  /** Whether the premium is paid each month. */
  const monthly = ref(false)
  /** The last trial was left without a price. */
  const missed = ref(false)
  let underWay: Promise<unknown> = Promise.resolve()

  function miss(reason?: string) {
    missed.value = true
    follow(missPrice(form, reason))
  }

  async function request(body: ReturnType<typeof prepareTrial>['request'] & object) {
    const address = prodSarverIP + '/api/product/productComputeChange'
    await tapDone()
    try {
      const result = await page.during($http.post<Envelope<TrialReply>>(address, body))
      // The sign-in has ended, and with it this page.
      if (!result) return
      if (!sameCode(result.data?.code, 200)) return miss(result.data?.message || result.errMsg)
      follow(takePrice(form, result.data.data, body))
      missed.value = false
      monthly.value = paysMonthly(form.productInfo.mainRisk)
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      miss(error.errMsg)
    }
  }

  /** `first`: for the person that the product's page priced it for. */
  function recompute({ first = false } = {}) {
    if (!first) forgetNoticeAnswers()
    const { steps, request: body } = prepareTrial(form, { first })
    follow(steps)
    if (body) underWay = Promise.all([underWay, request(body)])
  }

  /** Once every price that was asked for is there, or will not come. */
  const settled = () => underWay

  return { monthly, missed, recompute, settled }
}
