import { inOrders, payOutside } from '@/components/saleEnd'
import { openSigning } from '@/components/signing'
import { sameCode, type Code } from '@/domain/codes'
import { pageOf, type NextStep, type PayService } from '@/domain/submission/reply'
import { pause } from '@/domain/timing'
import { reasonOf } from '@/http'
import { isOnTop, navigateTo, reLaunch } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { payAddress } from '@/productForms/shared/payAddress'
import { productService } from '@/services'

/** An address as it is, or a message: with type 0 that is the address, otherwise why there is none. */
interface PayReply {
  path?: string
  type?: Code
  message?: string
}

/** Leads the agent on from a submitted application. */
export function useNextStep(page: Page, insurer: Code) {
  const { get, form } = productService(page)
  const requests = {
    payUrl: (id: string) => get<PayReply>('/api/insured/getPayUrl', { id }),
    huaHai: (id: string) => get<PayReply>('/api/insured/getHuaHaiPayUrl', { id }),
    daDi: (id: string) => form<PayReply>('/DaDi/PayUrl', { insuredId: id }),
  } satisfies Record<PayService, unknown>

  /** The address to open, encoded; the agent has been told when there is none. */
  async function askAddress(service: PayService, id: string) {
    const reply = await requests[service](id)
    if (!reply) return
    const { path, type, message } = reply.data ?? {}
    if (path) return path
    if (sameCode(type, 0) && message) return encodeURI(message)
    toast(message || '没有取到支付页面，请稍后再试')
  }

  async function go(step: NextStep) {
    const { to, reply } = step
    const { insureId: id, message } = reply
    switch (to) {
      case 'documents':
        return reLaunch(pageOf(step)!)
      case 'furtherDocuments':
      case 'insurersDocuments':
      case 'payment':
      case 'cardPayment':
        return navigateTo(pageOf(step)!)
      case 'signature':
        return openSigning(page, insurer, id)
      case 'payAddress':
        return payOutside(page, payAddress(message && encodeURI(message)))
      case 'payUrl':
      case 'huaHai':
      case 'daDi':
        return payOutside(page, await askAddress(to, id))
      case 'orders':
        return toast(`投保单已提交，${inOrders}`)
      case 'refusal':
        return page.tell(reasonOf(reply), '提示')
    }
  }

  return async function follow(step: NextStep) {
    if (step.toast) toast(step.toast)
    if (step.tells) await page.tell(step.tells, '提示')
    if (step.pause) await pause(step.pause)
    if (isOnTop(page)) await go(step)
  }
}
