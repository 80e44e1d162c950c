import { inOrders, leadToOrders } from '@/components/saleEnd'
import { send, useDebit } from '@/components/useDebit'
import type { SavedApplication } from '@/domain/application/saved'
import { premiumOf } from '@/domain/payment/premium'
import type { PaymentDesk, Way } from '@/domain/payment/procedure'
import { webUrl } from '@/handover'
import { RequestFailure, systemFault } from '@/http'
import { isOnTop, redirectTo, switchTab } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { homePage, minePage } from '@/routes'
import { productService } from '@/services'
import type { useAuthorization } from './useAuthorization'

/** What the procedures of the insurers are given to work with. */
export function useDesk(page: Page, authorization: ReturnType<typeof useAuthorization>) {
  const insureId = page.query.insureId ?? page.query.id ?? ''
  const service = productService(page)
  const { debit, ...state } = useDebit(page, insureId)
  let application: SavedApplication | undefined

  const hear: PaymentDesk['hear'] = async (...request) => {
    try {
      const result = await page.during(send(...request))
      if (!result || !isOnTop(page)) return
      const { code, message, data } = result.data ?? {}
      return { code, message: message || result.errMsg, data }
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      if (isOnTop(page)) toast(error.errMsg)
    }
  }

  const ask: PaymentDesk['ask'] = async <Data>(way: Way, path: string, values: Record<string, unknown>) => {
    const answer = await service[way]<Partial<Data>>(path, values)
    return isOnTop(page) ? answer : undefined
  }

  const tell = (text: string, title?: string) => page.tell(text, title)

  const desk: PaymentDesk = {
    insureId,
    isSigned: Boolean(page.query.QY),
    ask,
    hear,
    debit,
    async application() {
      if (premiumOf(application)) return application
      const answer = await ask<SavedApplication>('post', '/api/insured/insuredInfo', { insuredId: insureId })
      application = answer?.data as SavedApplication | undefined
      return application
    },
    toast: (text) => toast(text || systemFault),
    tell,
    end: (text, title) => leadToOrders(page, text || `${inOrders}支付结果`, title),
    leave: () => switchTab(minePage),
    async giveUp(text) {
      await tell(text)
      switchTab(homePage)
    },
    authorize: authorization.begin,
    signAtBank(address) {
      webUrl.write(address)
      redirectTo(`/pages/product/webTo?signsCard=${insureId}`)
    },
  }

  return { desk, state }
}
