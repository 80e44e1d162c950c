import { carChannel } from '@/carChannels'
import { usePersons } from '@/components/directCars/persons/usePersons'
import { oneAtATime } from '@/domain/checks'
import { withCopies } from '@/domain/directCars/personForm'
import { sameIn } from '@/domain/directCars/persons'
import { wholeQuote, type Persons } from '@/domain/directCars/quote'
import { priceQuery, quoteRequest } from '@/domain/directCars/requests'
import { directQuote } from '@/handover'
import { isOnTop, navigateTo, offeredByAll } from '@/navigator'
import type { Page } from '@/page'
import { carService } from '@/services'

/** Whom the car is insured for: with that the insurer is asked for its price. */
export function useParticipants(page: Page) {
  const quote = wholeQuote(directQuote.covered.take())
  const known = quote.carPersonInfo
  // Whoever can't be reached was never entered here.
  const form = usePersons(page, quote.channelInfo, known.ownerPhone ? known : {})
  const { persons, needs, same } = form
  Object.assign(same, sameIn(persons))
  // What was sent for copies says nothing of others.
  for (const field in needs.related?.(same)) delete persons[field as keyof Persons]

  /** Whoever goes back to change the covers finds the persons again. */
  page.onUnload(() => {
    const [coverPage] = offeredByAll<(entered: Persons) => void>(page, 'takePersons').slice(-1)
    coverPage?.(withCopies(persons, needs, same))
  })

  async function next() {
    const complete = form.complete()
    if (!complete) return
    Object.assign(quote.carPersonInfo, complete)
    const path = carChannel(quote.channelInfo.channelCode).quotePath
    const reply = await carService(page).post(path, quoteRequest(quote))
    if (!reply || !isOnTop(page)) return
    navigateTo('/pages/index/accurateQuotation', { data: JSON.stringify(priceQuery(quote, reply.data)) })
  }

  return { form, next: oneAtATime()(next) }
}
