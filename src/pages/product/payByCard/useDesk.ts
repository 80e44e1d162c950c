import { shallowRef } from 'vue'
import { leadToOrders } from '@/components/saleEnd'
import { useDebit } from '@/components/useDebit'
import { prodSarverIP } from '@/config'
import type { SavedApplication } from '@/domain/application/saved'
import { succeeds, type PaymentDesk } from '@/domain/payment/procedure'
import { webUrl } from '@/handover'
import { $http, formBody, RequestFailure } from '@/http'
import { isOnTop, redirectTo, switchTab } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { homePage, minePage } from '@/routes'
import type { useAuthorization } from './useAuthorization'

type Values = Record<string, unknown>

const send = {
  get: (path: string, values: Values) => $http.get(prodSarverIP + path, values),
  json: (path: string, values: Values) => $http.post(prodSarverIP + path, values),
  form: (path: string, values: Values) => $http.post(prodSarverIP + path, values, formBody),
}

/** What the procedures of the insurers are given to work with. */
export function useDesk(page: Page, authorization: ReturnType<typeof useAuthorization>) {
  const insureId = page.query.insureId ?? page.query.id ?? ''
  const debit = useDebit(page, insureId)
  /** What is left to do once the money is taken. */
  const rest = shallowRef<() => Promise<unknown>>()
  let application: SavedApplication | undefined

  const hear: PaymentDesk['hear'] = async (how, path, values) => {
    try {
      const result = await page.during(send[how](path, values))
      if (!result || !isOnTop(page)) return
      const { code, message, data } = result.data ?? {}
      return { code, message: message || result.errMsg, data }
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      toast(error.errMsg)
    }
  }

  const ask: PaymentDesk['ask'] = async (how, path, values) => {
    const answer = await hear(how, path, values)
    if (answer && succeeds(answer)) return answer
    if (answer) toast(answer.message)
    return undefined
  }

  const tell = (text: string, title?: string) => page.tell(text, title)

  const desk: PaymentDesk = {
    insureId,
    isSigned: Boolean(page.query.QY),
    ask,
    hear,
    debit: (how, path, values) => debit(() => send[how](path, values)),
    async application() {
      if (application) return application
      const answer = await ask<SavedApplication>('json', '/api/insured/insuredInfo', { insuredId: insureId })
      application = answer?.data as SavedApplication | undefined
      return application
    },
    toast: (text) => toast(text),
    tell,
    end: (text, title) => leadToOrders(page, text || '请到全部投保单列表查看支付结果', title),
    leave: () => switchTab(minePage),
    async giveUp(text) {
      await tell(text)
      switchTab(homePage)
    },
    authorize: authorization.begin,
    paid: (work) => void (rest.value = work),
    signAtBank(address) {
      webUrl.write(address)
      redirectTo(`/pages/product/webTo?signsCard=${insureId}`)
    },
  }

  return { desk, rest }
}
