import { inOrders, leadToOrders, sendPayCard } from '@/components/saleEnd'
import { lost, useDelivery } from '@/components/underwriting/useDelivery'
import { withNulls } from '@/domain/json'
import { paidOutside } from '@/domain/orders/steps'
import { outcomeOf, type FormReply, type Outcome, type Payment } from '@/domain/productForms/submission'
import { currentSale } from '@/handover'
import { isRefusal, reasonOf } from '@/http'
import { isOnTop, navigateTo, switchTab } from '@/navigator'
import type { Page } from '@/page'
import type { ProductForm } from '@/productForms'
import { minePage } from '@/routes'
import { productService } from '@/services'
import { openAddress } from '@/sharing'

const lostForGood = '没有收到提交结果。这份投保单无法支付，不会生效，请重新提交。'

/** Submits the applications of the products that have a form of their own, and leads to their payment. */
export function useFormSending(page: Page) {
  const sale = currentSale()
  /** What becomes of the last application if the agent leaves. */
  let afterwards = ''
  const isLost = () => sale.unansweredForm.read() !== ''
  const { deliver, looksFirst } = useDelivery(page, { isLost, leaving: () => afterwards })
  /** For `askToLeave`, once it is accepted. */
  const unpaid = () => '投保单已提交，还没有支付。' + afterwards

  async function send({ path, verdict, pay }: ProductForm, body: object): Promise<Outcome> {
    afterwards = pay.isOnlyHere ? '离开后，这份投保单无法支付。' : `离开后，${inOrders}。`
    if (!pay.isOnlyHere) sale.unansweredForm.write('1')
    const result = await deliver<FormReply>(path, withNulls(body))
    const { code, data: reply } = result?.data ?? {}
    const outcome: Outcome =
      result && isRefusal(result)
        ? { is: 'refused', reason: reasonOf(result.data), isBrief: true }
        : outcomeOf(Number(code) === 200 ? reply : undefined, reply && verdict?.(reply))
    if (outcome.is === 'unclear') return { ...outcome, reason: pay.isOnlyHere ? lostForGood : lost }
    sale.unansweredForm.remove()
    if (outcome.is === 'accepted') sale.informData.remove()
    return outcome
  }

  /** The acceptance of which the agent knows. */
  let told: FormReply | undefined

  /** Leads on from an application that was accepted, as often as it is to be paid. */
  async function pay(payment: Payment, reply: FormReply, { prodName = '', total = '' }) {
    if (!isOnTop(page)) return sale.toast(payment.isOnlyHere ? '投保单已提交，还没有支付' : `投保单已提交，${inOrders}`)
    if (reply !== told) await page.tell('提交成功，开始支付。', '提示')
    told = reply
    const address = await payment.address(reply, { total, service: productService(page) })
    // It comes with the reply, so nobody has told yet that it is missing.
    if (!address && payment.by === 'card') return leadToOrders(page, `投保单已提交，${inOrders}并支付。`)
    if (!address || !isOnTop(page)) return
    if (payment.by === 'page') return navigateTo(address)

    const { text, absence } = payment.afterwards ?? paidOutside
    const isCard = payment.by === 'card'
    const open = () => (isCard ? sendPayCard(page, address, prodName) : openAddress(address, absence))
    // Not every order list can pay: what wasn't paid goes on from here, or never.
    const buttons: [string, string] = [isCard ? '重新发送' : '重新支付', '确定']
    while (await open()) {
      if (await page.ask({ title: '提示', text, buttons })) return switchTab(minePage)
    }
  }

  return { unpaid, looksFirst, send, pay }
}
