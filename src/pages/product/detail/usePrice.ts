import { ref } from 'vue'
import { useTrial } from '@/components/trial/useTrial'
import { sameCode, type Code } from '@/domain/codes'
import { correctAmounts } from '@/domain/trial/amounts'
import { paysMonthly } from '@/domain/trial/choices'
import { applyReply, firstRequest, trialRequest } from '@/domain/trial/exchange'
import { parameterType, type Product, type TrialReply } from '@/domain/trial/product'
import { payableTotal } from '@/domain/trial/total'
import { isOnTop } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'

/** Changes that follow one another closely are priced once. */
const delay = 300

/** What the product costs, first with the service's defaults, then with the agent's choices. */
export function usePrice(page: Page, product: Product) {
  /** Why the product can't be sold as it is chosen; empty when it can. */
  const computeTip = ref('')
  /** Whether the total is what is paid each month. */
  const monthly = ref(false)
  /** The agent has changed how often the premium is paid, and has yet to learn what that comes to. */
  let frequencyChanged = false
  /** An amount has been put right for the last trial. */
  let corrected = false

  const { price, pending, missed, repeat, settled } = useTrial({ during: page.during, take, miss })

  function take(reply: TrialReply) {
    const isFirst = !product.mainRisk
    const { dialog, ...outcome } = applyReply(product, reply)
    computeTip.value = outcome.computeTip
    monthly.value = paysMonthly(product.mainRisk)
    if (dialog) page.tell(dialog)
    if (frequencyChanged && monthly.value) page.tell(`本次险种分12期，每期${payableTotal(product)}元。`)
    // Elsewhere the words would only be in the way: `computeTip` stops the sale without them.
    if (!isFirst && reply.validateMsg && isOnTop(page)) toast(reply.validateMsg)
    frequencyChanged = false
  }

  function miss(reason: string) {
    computeTip.value = reason
    if (isOnTop(page)) toast(reason)
  }

  /** `changedType`: which kind of choice the agent has just made, where it matters. */
  function ask(changedType?: Code) {
    frequencyChanged ||= sameCode(changedType, parameterType.paymentFrequency)
    price(() => {
      const faults = correctAmounts(product)
      faults.forEach((fault) => toast(fault, { duration: 2000 }))
      corrected = faults.length > 0
      return trialRequest(product)
    }, delay)
  }

  return {
    computeTip,
    monthly,
    pending,
    missed,
    askFirst: () => price(() => firstRequest(product)),
    ask,
    repeat,
    settled,
    corrected: () => corrected,
  }
}
