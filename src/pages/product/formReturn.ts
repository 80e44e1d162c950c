import { shallowRef } from 'vue'
import type { Offer } from '@/components/Nothing.vue'
import { useFormSending } from '@/components/productForms/useFormSending'
import { askToLeave } from '@/components/underWay'
import type { Amount } from '@/domain/money'
import { hasPassed, premiumUnit, totalPremium, type PersonPrice } from '@/domain/productForms/application'
import type { FormReply } from '@/domain/productForms/submission'
import { oneAtATime } from '@/domain/timing'
import { applicationPage } from '@/domain/trial/handoff'
import type { Product } from '@/domain/trial/product'
import { currentSale } from '@/handover'
import { isOnTop, navigateBack, returnTo, switchTab } from '@/navigator'
import type { Page } from '@/page'
import { productFormRoutes, type ProductForm } from '@/productForms'
import { toast } from '@/prompts'
import { minePage } from '@/routes'

interface SentPerson {
  computeResult: Amount
  apiRateComputeVO?: PersonPrice
}

/** The insurer's web page is done: the application that has waited for it is completed, submitted at once, and paid. */
export function useFormReturn(page: Page) {
  const sale = currentSale()
  const { looksFirst, send, pay, unpaid } = useFormSending(page)
  /** Why nothing is under way any more, and what the agent can do. */
  const rest = shallowRef<{ text: string; offer: Offer }>()

  const look = { text: '查看投保单', run: () => switchTab(minePage) }
  const goBack = { text: '返回', run: navigateBack }
  const sendAgain = { text: '重新提交', run: oneAtATime()(submit) }
  const stop = (text: string, offer: Offer) => void (rest.value = { text, offer })

  /** Below lies the form, from which the same application would go out again. */
  let isAccepted = false
  askToLeave(page, () => isAccepted && unpaid(), { leave: look.run })

  /** The product's form knows where its application waits, and where it goes. */
  async function formOf(product: Product, route: string) {
    const row = productFormRoutes.find((row) => row.route === route)
    return (await row?.load?.())?.(product)
  }

  async function submit(): Promise<unknown> {
    const product: Product = { id: '', ...sale.productInfo1.read() }
    const [formPage] = applicationPage(product, true).split('?')
    const form = await formOf(product, formPage)
    const resumption = form?.notice?.resume
    const kept = resumption && sale[resumption.kept]
    const application = kept?.read()
    if (!application) return stop('没有待提交的投保信息', look)
    const body = resumption!.complete(application, page.query, sale)
    if (!body) return stop('没有收到保险公司的审核结果', goBack)
    // The insurer's page can lie open overnight.
    const beginAnew = { text: '返回投保单', run: () => returnTo(formPage) }
    if (hasPassed(form!, String(body.cvaliDate))) return stop('生效日期已过，请重新提交', beginAnew)
    if (await looksFirst()) return stop('投保单可能已经提交', sendAgain)

    const outcome = await send(form!, body)
    const forget = () => [kept!, sale.policyUnderwriteNo].forEach((entry) => entry.remove())
    if (outcome.is === 'accepted') {
      forget()
      isAccepted = true
      const [, ...insured] = body.apiZhonganClientList as SentPerson[]
      return leadToPayment(form!, insured, outcome.reply)
    }
    if (outcome.is === 'unclear') return stop(outcome.reason, sendAgain)
    const beginsAgain = resumption!.once && !outcome.isBrief
    if (beginsAgain) forget()
    return refuse(outcome, beginsAgain ? beginAnew.run : navigateBack)
  }

  function leadToPayment(form: ProductForm, sent: SentPerson[], reply: FormReply) {
    const insured = sent.map(({ computeResult: premium, apiRateComputeVO: priced }) => ({ premium, priced }))
    const total = totalPremium({ form, insured })
    const run = oneAtATime()(() => pay(form.pay, reply, { total }))
    stop(`投保单已提交，保费${total}${premiumUnit({ insured })}`, { text: '去支付', run })
    return run()
  }

  async function refuse({ reason, isBrief }: { reason: string; isBrief?: true }, leave: () => void) {
    stop('投保单未提交', sendAgain)
    if (isBrief) return toast(reason)
    await page.tell(reason, '提示')
    if (isOnTop(page)) leave()
  }

  page.onLoad(submit)

  return { rest }
}
