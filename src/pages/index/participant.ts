import { carChannel } from '@/carChannels'
import { usePersonEntry } from '@/components/directCars/persons/usePersons'
import { wholeQuote } from '@/domain/directCars/quote'
import { priceQuery, quoteRequest } from '@/domain/directCars/requests'
import { oneAtATime } from '@/domain/timing'
import { directQuote } from '@/handover'
import { isOnTop, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { carService } from '@/services'

/** Whom the car is insured for: with that the insurer is asked for its price. */
export function useParticipants(page: Page) {
  const quote = wholeQuote(directQuote.covered.take())
  const form = usePersonEntry(page, quote)

  async function next() {
    const persons = form.complete()
    if (!persons) return
    quote.carPersonInfo = persons
    const path = carChannel(quote.channelInfo.channelCode).quotePath
    const reply = await carService(page).post(path, quoteRequest(quote))
    if (!reply || !isOnTop(page)) return
    form.keep(true)
    navigateTo('/pages/index/accurateQuotation', { data: JSON.stringify(priceQuery(quote, reply.data)) })
  }

  return { form, next: oneAtATime()(next) }
}
