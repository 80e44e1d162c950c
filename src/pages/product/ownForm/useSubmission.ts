import type { Ref } from 'vue'
import { agreesToSend } from '@/components/agreesToSend'
import type { useAgreements } from '@/components/application/useAgreements'
import { useNoticed } from '@/components/application/useNoticed'
import { useSheet } from '@/components/application/useSheet'
import { refuse } from '@/components/productForms/rows'
import { useFormSending } from '@/components/productForms/useFormSending'
import type { usePremiums } from '@/components/productForms/usePremiums'
import { askToLeave } from '@/components/underWay'
import { todayText } from '@/domain/date'
import { consentFault, consentPlace } from '@/domain/application/agreements'
import {
  identityOf,
  premiumUnit,
  renewAges,
  renewStart,
  totalPremium,
  type FormApplication,
} from '@/domain/productForms/application'
import { submissionFault, type Fault } from '@/domain/productForms/checks'
import { productRule } from '@/domain/productRules'
import { oneAtATime } from '@/domain/timing'
import { currentSale, informUrl } from '@/handover'
import { isOnTop, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { toast } from '@/prompts'
import { productService } from '@/services'

interface Host {
  application: Ref<FormApplication | undefined>
  agreements: ReturnType<typeof useAgreements>
  premiums: ReturnType<typeof usePremiums>
}

/** The way of the application from "提交" to its payment. */
export function useSubmission(page: Page, { application, agreements, premiums }: Host) {
  const { looksFirst, send, pay, unpaid } = useFormSending(page)
  const sale = currentSale()
  const notice = useSheet<true, 'concern' | 'none'>()
  const choice = useSheet<{ title: string; names: string[] }, number[]>()
  const isNoticeTheirs = useNoticed(page)

  const typed = () => {
    const { applicant, insured, others, start } = application.value!
    return JSON.stringify([applicant, insured.map(({ answers }) => answers), others, start])
  }
  let kept: string | undefined
  /** The insurer has the application as it stands in `kept`: this leads to its payment. */
  let payAccepted: (() => Promise<unknown>) | undefined
  askToLeave(page, () => {
    if (payAccepted) return unpaid()
    return application.value && typed() !== kept && '离开后，已填写的内容将丢失。'
  })

  const choose = (title: string, names: string[]) => choice.open({ title, names })

  async function openNotice(address: string) {
    // From there the application goes out by itself.
    if (!isOnTop(page) || (payAccepted && !(await agrees()))) return
    informUrl.write(address)
    navigateTo('/pages/inform/informWV')
  }

  /** Whether nothing in the health notice stands in the way. */
  async function passesNotice() {
    const { notice: ofForm } = application.value!.form
    if (!ofForm) return true
    const answer = await notice.open(true)
    if (answer !== 'concern') return answer === 'none'
    const tools = { ...productService(page), ask: page.ask, tell: page.tell, sale, choose, openNotice }
    return ofForm.concern(application.value!, tools)
  }

  /** Whether a notice that was answered before the form speaks of those who are insured now. */
  function speaksOfThem() {
    const { product, insured } = application.value!
    if (!productRule(product.id).application?.afterNotice) return true
    const persons = insured.map((person) => [person.id, identityOf(application.value!, person)])
    return isNoticeTheirs(Object.fromEntries(persons))
  }

  const premium = () => totalPremium(application.value!) + premiumUnit(application.value!)

  /** `read`: the premium that stood there when the agent tapped "提交". */
  function agrees(read?: string) {
    const { form, applicant } = application.value!
    if (form.unconfirmed && !payAccepted && premium() === read) return true
    const again = payAccepted && { text: '投保单已提交过，是否按现在的信息重新提交？' }
    return agreesToSend(page, { ...again, about: `投保人${applicant[form.applicant[0].key]}\n保费${premium()}` })
  }

  /** Why the application can't go out as it stands. What has passed meanwhile is renewed. */
  function faultOf(entered: FormApplication): Fault | undefined {
    const { form, product } = entered
    renewAges(entered)
    const unsold = renewStart(entered) || form.tariff?.(entered).fault
    if (unsold) return { text: unsold }
    const clauses = form.consent?.withoutClauses ? [] : product.riskClauses
    const unread = consentFault(agreements.consent, clauses, '：')
    return unread ? { text: unread, at: consentPlace.id } : submissionFault(entered)
  }

  /** Whether everybody has their price, and the agent lets the application go. */
  async function mayGoOut(read: string) {
    if (!(await premiums.settle()) || !isOnTop(page)) return false
    if (await looksFirst()) return false
    if (!(await passesNotice()) || !isOnTop(page)) return false
    // Until the agent lets it go, anybody can still be put right.
    return (await agrees(read)) && speaksOfThem()
  }

  async function sendOut() {
    const { form, product } = application.value!
    const asSent = typed()
    const sum = { prodName: product.prodName, total: totalPremium(application.value!) }
    const outcome = await send(form, form.body(application.value!))
    if (outcome.is !== 'accepted') return outcome.isBrief ? toast(outcome.reason) : page.tell(outcome.reason, '提示')
    kept = asSent
    payAccepted = () => pay(form.pay, outcome.reply, sum)
    return payAccepted()
  }

  async function submit(): Promise<unknown> {
    const read = premium()
    const day = todayText()
    // The field that still has the keyboard counts, with the price that follows from it.
    hideBoard()
    if (payAccepted && typed() === kept) return payAccepted()
    await page.during(agreements.settled())
    if (!isOnTop(page)) return
    const fault = faultOf(application.value!)
    if (fault) return refuse(page, fault)
    if (!(await mayGoOut(read))) return
    // Notice and question can lie open overnight.
    return day === todayText() ? sendOut() : submit()
  }

  return {
    notice,
    choice,
    submit: oneAtATime()(submit),
    /** What stands in the form now is nobody's work yet. */
    begin: () => (kept = typed()),
  }
}
