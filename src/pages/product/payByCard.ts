import { computed, reactive, ref, shallowRef } from 'vue'
import { sameCode } from '@/domain/codes'
import type { CardBill } from '@/domain/payment/card'
import { payable } from '@/domain/payment/premium'
import type { CardProcedure } from '@/domain/payment/procedure'
import { oneAtATime } from '@/domain/timing'
import { cardPayment, insurerOfPage } from '@/insurers/payments'
import { navigateBack, switchTab } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { homePage } from '@/routes'
import { cardLine } from './payByCard/cardLine'
import { useAuthorization } from './payByCard/useAuthorization'
import { useDesk } from './payByCard/useDesk'
import { useIssue } from './payByCard/useIssue'

/** Has the premium of an application taken from a bank card, as its insurer wants it. */
export function usePayByCard(page: Page) {
  const procedure = shallowRef<CardProcedure>()
  const form = shallowRef<CardBill>()
  const failed = ref(false)
  const agreed = ref(false)
  const authorization = useAuthorization(page, () => procedure.value!.authorization!)
  const { desk, state } = useDesk(page, authorization)
  const policy = useIssue(desk, () => procedure.value?.issue, state)

  async function findProcedure() {
    const insurer = insurerOfPage(page.route) ?? (await desk.application())?.organCode
    return cardPayment(insurer)?.(desk)
  }

  async function load() {
    failed.value = false
    procedure.value ??= await findProcedure()
    const loaded = await procedure.value?.load()
    const amount = payable(loaded?.amount)
    // Nobody pays a sum that they haven't read; what is paid needs none.
    const isComplete = policy.comesFirst() || amount
    form.value = loaded && isComplete ? { ...loaded, amount, card: reactive(loaded.card) } : undefined
    failed.value = !form.value
    if (form.value) procedure.value!.begin?.()
  }

  async function pay() {
    hideBoard()
    const { agreement, pay } = procedure.value!
    // A reply may have come after the agent had left an earlier page.
    if (policy.comesFirst()) return policy.issue()
    if (!form.value!.amount) return load()
    if (authorization.state.wanted) return void (authorization.state.shown = true)
    if (agreement && !agreed.value) return toast(agreement.missing)
    if (await pay(form.value!)) await policy.follow()
  }

  async function close() {
    // While money is on its way, this asks as back does.
    if (page.onBackPress.run().includes(true)) return
    // From the order lists the way leads back there.
    if (!sameCode(page.query.from ?? 0, 0)) return navigateBack()
    if (await page.ask({ title: '确认', text: '请确认离开' })) switchTab(homePage)
  }

  const once = oneAtATime()
  page.onReady(once(load))
  page.onBarButton(close)

  return {
    procedure,
    form,
    lines: computed(() => form.value?.rows.map((row) => cardLine(row, policy.isLeft.value)) ?? []),
    failed,
    agreed,
    isPaid: policy.isLeft,
    authorization,
    load: once(load),
    pay: once(pay),
  }
}
