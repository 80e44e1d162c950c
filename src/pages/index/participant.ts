import { carChannel } from '@/carChannels'
import { usePersonEntry } from '@/components/directCars/persons/usePersons'
import { wholeQuote } from '@/domain/directCars/quote'
import { priceQuery, quoteRequest } from '@/domain/directCars/requests'
import { overnight } from '@/domain/directCars/starts'
import { oneAtATime } from '@/domain/timing'
import { directQuote } from '@/handover'
import { isOnTop, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { carService } from '@/services'

/** Whom the car is insured for: with that the insurer is asked for its price. */
export function useParticipants(page: Page) {
  const quote = wholeQuote(directQuote.covered.take())
  const form = usePersonEntry(page, quote)
  const moveOn = overnight()

  async function next() {
    const persons = form.complete()
    if (!persons) return
    quote.carPersonInfo = persons
    const told = moveOn(quote.carRiskInfos)
    if (told) await page.tell(told)
    const path = carChannel(quote.channelInfo.channelCode).quotePath
    const reply = await carService(page).post(path, quoteRequest(quote))
    if (!reply || !isOnTop(page)) return
    form.keep(true)
    navigateTo('/pages/index/accurateQuotation', { data: JSON.stringify(priceQuery(quote, reply.data)) })
  }

  return { form, next: oneAtATime()(next) }
}
