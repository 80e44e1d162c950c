import { reactive } from 'vue'
import { carChannel } from '@/carChannels'
import { followStep } from '@/components/directCars/followStep'
import { useUnderwriter } from '@/components/directCars/underwriter'
import { usePersonEntry, usePersons } from '@/components/directCars/persons/usePersons'
import type { Line } from '@/components/rows/line'
import { nameOfCode, sameCode } from '@/domain/codes'
import { beijing, policyTypes } from '@/domain/directCars/codes'
import { wholeQuote, type Covers } from '@/domain/directCars/quote'
import { offerFault } from '@/domain/directCars/starts'
import { oneAtATime } from '@/domain/timing'
import { directQuote } from '@/handover'
import { isOnTop } from '@/navigator'
import type { Page } from '@/page'
import { toast } from '@/prompts'

/** What this page offers to the one that takes photos of its car. */
export interface UnderwritingPage {
  startFault: () => string | false
}

/** The last look at an offer's persons before it is underwritten. Some insurers want them entered only now. */
export function useUnderwriting(page: Page) {
  const quote = reactive(wholeQuote(directQuote.offer.take()))
  const { underwrite, persons: needs } = carChannel(quote.channelInfo.channelCode)
  const entry = needs.entersLate ? usePersonEntry(page, quote) : undefined
  const form = entry ?? usePersons(page, quote)

  const offered = policyTypes.filter(({ code }) => code === '1' || !sameCode(quote.carInfo.cityCode, beijing))
  const policyType: Line<Covers> = {
    title: '保单类型',
    field: 'policyType',
    hint: '请选择保单类型',
    required: true,
    kind: 'choice',
    options: () => offered,
    shown: (covers) => nameOfCode(offered, covers.policyType),
    choose: (covers, position) => void (covers.policyType = Number(offered[position].code)),
  }

  const underwriter = useUnderwriter(page, quote.quoteId)
  const startFault = () => offerFault(quote.carRiskInfos)
  page.offer({ startFault } satisfies UnderwritingPage)

  async function next() {
    if (!underwrite) return toast('该保险公司暂不支持在线核保')
    const fault = startFault()
    if (fault) return page.tell(fault)
    const persons = form.complete()
    if (!persons) return
    if (needs.asksPolicyType && !policyType.shown!(quote.carRiskInfos)) return toast('请选择保单类型')
    if (needs.entersLate) quote.carPersonInfo = persons
    directQuote.offer.write(quote)
    const step = await underwriter.once([quote, form.same], () => underwrite(quote, underwriter, form.same))
    if (!step || !isOnTop(page)) return
    entry?.keep(true)
    await followStep(page, step)
  }

  return { quote, form, needs, policyType, next: oneAtATime()(next) }
}
