import { useAttempts } from '@/components/useAttempts'
import { carServer } from '@/config'
import type { DirectQuote } from '@/domain/directCars/quote'
import { offerFault } from '@/domain/directCars/starts'
import { notes } from '@/handover'
import { http, isRefusal, succeeded, unrepeated, wanted, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

const doubt = {
  text: '该报价的保单可能已经生成。请先在出单记录中查看，确认没有后再提交。',
  look: '查看出单记录',
  again: '继续提交',
}

/**
 * Has the policy of an offer issued, and gives its id. Whoever comes back to an offer for which that was asked before
 * looks first whether the policy is there. Gives nothing when there is none, which the agent has been told.
 */
export function useIssue(page: Page, refuse: (reason: string) => unknown, failure?: string) {
  async function send(offer: DirectQuote) {
    notes.issued.keep(offer.quoteId, 'unclear')
    const address = carServer + '/quote/insertPolicy'
    const result = await http.post<Envelope<{ policyId: string }>>(address, { ...offer }, unrepeated)
    if (result && isRefusal(result)) notes.issued.keep(offer.quoteId)
    return result
  }

  return async (offer: DirectQuote) => {
    const wasSent = () => notes.issued.of(offer.quoteId) === 'unclear'
    if (await useAttempts(page, doubt, wasSent).looksFirst()) return void navigateTo('/pages/mine/single_list')
    const fault = offerFault(offer.carRiskInfos)
    if (fault) return void page.tell(fault)
    // Only a refusal is sure: whatever else went wrong, the policy may be there.
    const tell = (reason: string) => refuse(wasSent() ? doubt.text : reason)
    const reply = await page.during(succeeded(send(offer), failure, tell))
    return wanted(reply, reply?.data?.policyId, tell)
  }
}
