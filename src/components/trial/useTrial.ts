import { ref } from 'vue'
import { prodSarverIP } from '@/config'
import { sameCode } from '@/domain/codes'
import { correctAmounts } from '@/domain/trial/amounts'
import { paysMonthly } from '@/domain/trial/choices'
import { applyReply, firstRequest, trialRequest } from '@/domain/trial/exchange'
import type { Product, TrialReply } from '@/domain/trial/product'
import { $http, RequestFailure, type Envelope } from '@/http'
import { isOnTop } from '@/navigator'
import { showNotice, tell } from '@/notices'
import type { Page } from '@/page'

interface TrialOptions {
  /** Milliseconds between the wish for a trial and its request, which tells the product as it is by then. */
  delay?: number
  /** What the service is asked with: the birthdays that count, or choices that the page makes for the agent. */
  request?: (product: Product) => Record<string, unknown>
  /** Shows why an amount was put right before a trial. Without it amounts go out as they are. */
  showFault?: (text: string) => void
}

/** How a trial ended. Unanswered, it has changed nothing. */
interface TrialOutcome {
  end: 'priced' | 'refused' | 'unanswered'
  /** Why the service doesn't sell what it has priced. */
  validateMsg?: string
}

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/**
 * Prices a product, as often as the page asks, and changes it in place. Trials don't wait for one another and none is
 * dropped: the reply that arrives last decides.
 */
export function useTrial(page: Page, product: Product, options: TrialOptions = {}) {
  const { delay = 0, request = trialRequest, showFault } = options

  /** Why the product can't be sold as it was last priced; empty when it can. */
  const computeTip = ref('')
  /** Whether the total is what is paid each month. */
  const monthly = ref(false)

  function laterRequest() {
    if (showFault) correctAmounts(product).forEach(showFault)
    return request(product)
  }

  function take(reply: TrialReply): TrialOutcome {
    const outcome = applyReply(product, reply)
    computeTip.value = outcome.computeTip
    monthly.value = paysMonthly(product.mainRisk)
    // Elsewhere a dialog would only be in the way: `computeTip` still stops the sale.
    if (outcome.dialog && isOnTop(page)) tell(outcome.dialog)
    return { end: 'priced', validateMsg: reply.validateMsg }
  }

  function refuse(reason: string): TrialOutcome {
    computeTip.value = reason
    showNotice(reason)
    return { end: 'refused' }
  }

  async function exchange(first: boolean): Promise<TrialOutcome> {
    if (delay) await wait(delay)
    const body = first ? firstRequest(product) : laterRequest()
    const call = $http.post<Envelope<TrialReply>>(prodSarverIP + '/api/product/productComputeChange', body)
    try {
      const result = await page.during(call)
      // The sign-in has ended, and with it the page.
      if (!result) return { end: 'unanswered' }
      if (sameCode(result.data?.code, 200)) return take(result.data.data)
      return refuse(result.data?.message || result.errMsg)
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      showNotice(error.errMsg)
      return { end: 'unanswered' }
    }
  }

  const underWay = new Set<Promise<TrialOutcome>>()

  /** `first`: with the service's defaults in place of the agent's choices. */
  function trial({ first = false } = {}) {
    const outcome = exchange(first).finally(() => underWay.delete(outcome))
    underWay.add(outcome)
    return outcome
  }

  /** Ends with the trials that were asked for; nothing when there are none. */
  const settled = () => (underWay.size ? Promise.all(underWay) : undefined)

  return { computeTip, monthly, trial, settled }
}
