import { ref } from 'vue'
import { useTrial } from '@/components/trial/useTrial'
import type { FormStep } from '@/domain/application/edit'
import type { InsureForm } from '@/domain/application/form'
import { missPrice, prepareTrial, takePrice, type FormRequest } from '@/domain/application/recompute'
import { readDecimal } from '@/domain/money'
import { paysMonthly } from '@/domain/trial/choices'
import { totalIn } from '@/domain/trial/exchange'
import { currentSale } from '@/handover'
import { isOnTop } from '@/navigator'
import type { Page } from '@/page'

/** Prices the application. */
export function usePremium(page: Page, form: InsureForm, follow: (steps: FormStep[]) => void) {
  /** Whether the premium is paid each month. */
  const monthly = ref(false)
  const sale = currentSale()

  /** Answers to the health notice don't outlive a change of the persons. */
  function forgetNoticeAnswers() {
    sale.informData.remove()
    const saved = sale.insuredInfo.read()
    if (saved) sale.insuredInfo.write({ ...saved, apiHealthNoticeVoList: [] })
  }

  /** Elsewhere the words would only be in the way: the form stays stopped without them. */
  const say = (steps: FormStep[]) => isOnTop(page) && follow(steps)

  const { price, pending, missed, repeat, settled } = useTrial<FormRequest>({
    // Choices that can't be sold have no premium, but what the service makes of them.
    isPrice: ({ productRateVO, validateMsg }) =>
      Boolean(validateMsg || readDecimal(totalIn(form.productInfo.id, productRateVO))),
    take(reply, request) {
      say(takePrice(form, reply, request))
      monthly.value = paysMonthly(form.productInfo.mainRisk)
    },
    miss: (reason) => say(missPrice(form, reason)),
  })

  function recompute() {
    forgetNoticeAnswers()
    price(() => {
      const { steps, request } = prepareTrial(form)
      say(steps)
      return request
    })
  }

  /** The agent fills in the form meanwhile; only who leaves it waits for the price. */
  async function settle() {
    const pricing = settled()
    if (pricing) await page.during(pricing)
  }

  return { monthly, pending, missed, recompute, repeat, settled: settle }
}
