import { leadToOrders, payOutside, sendPayCard } from '@/components/saleEnd'
import { useUnderWay } from '@/components/underWay'
import { useAttempts } from '@/components/useAttempts'
import { prodSarverIP } from '@/config'
import type { Code } from '@/domain/codes'
import { withNulls } from '@/domain/json'
import { paidOutside } from '@/domain/orders/steps'
import { outcomeOf, type FormReply, type Outcome, type Payment } from '@/domain/productForms/submission'
import { currentSale } from '@/handover'
import { $http, isRefusal, RequestFailure, unrepeated, type Envelope } from '@/http'
import { isOnTop, navigateTo, switchTab } from '@/navigator'
import type { Page } from '@/page'
import { toast } from '@/prompts'
import { minePage } from '@/routes'
import { productService } from '@/services'

const inOrders = '请到全部投保单列表查看'
const leaving = `投保单正在提交。离开后，${inOrders}提交结果。`

const doubt = {
  text: '没有收到上次提交的结果，投保单可能已经提交。请先查看，没有时再重新提交。',
  look: '查看投保单',
  again: '重新提交',
}

/** Where the agent looks for an application, on top of the page from which it may have to go out again. */
export const lookForIt = () => navigateTo('/pages/mine/myOrdersNew?looks=1')

/** What is said when nobody knows whether the insurer has the application. */
export const lostSubmission = `没有收到提交结果，投保单可能已经提交。${inOrders}，没有时再重新提交。`

/** Submits the applications of the products that have a form of their own, and leads to their payment. */
export function useFormSending(page: Page) {
  const sale = currentSale()
  const { isUnderWay, guard } = useUnderWay(page, { text: leaving })

  /** The last application may have arrived, though nobody said so. */
  const { looksFirst } = useAttempts(page, doubt, () => sale.unansweredForm.read() !== '')

  /** Gives nothing when the sign-in has ended, and the page with it. */
  async function send(path: string, body: object, verdict?: (reply: FormReply) => Code): Promise<Outcome | undefined> {
    sale.unansweredForm.write('1')
    const call = $http.post<Envelope<FormReply | undefined>>(prodSarverIP + path, withNulls(body), unrepeated)
    try {
      const result = await guard(() => page.during(call))
      if (!result) return
      const { code, message = '', data: reply } = result.data ?? {}
      const outcome: Outcome = isRefusal(result)
        ? { is: 'refused', reason: message, isBrief: true }
        : outcomeOf(Number(code) === 200 ? reply : undefined, reply && verdict?.(reply))
      if (outcome.is !== 'unclear') sale.unansweredForm.remove()
      if (outcome.is === 'accepted') sale.informData.remove()
      return outcome
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      return { is: 'unclear' }
    }
  }

  /** Leads on from an application that was accepted. */
  async function pay(payment: Payment, reply: FormReply, { prodName = '', total = '' }) {
    if (!isOnTop(page)) return toast(`投保单已提交，${inOrders}`)
    await page.tell('提交成功，开始支付。', '提示')
    const address = await payment.address(reply, { total, service: productService(page) })
    // It comes with the reply, so nobody has told yet that it is missing.
    if (!address && payment.by === 'card') return leadToOrders(page, `投保单已提交，${inOrders}并支付。`)
    if (!address || !isOnTop(page)) return
    if (payment.by === 'page') return navigateTo(address)
    if (payment.by === 'browser') return payOutside(page, address, payment.afterwards ?? paidOutside)
    // Not every order list can pay: a card that wasn't sent goes out from here, or never.
    const buttons: [string, string] = ['重新发送', '确定']
    while (await sendPayCard(page, address, prodName)) {
      if (await page.ask({ title: '提示', text: paidOutside.text, buttons })) return switchTab(minePage)
    }
  }

  return { isUnderWay, looksFirst, send, pay }
}
