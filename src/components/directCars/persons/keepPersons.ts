import { useTyped } from '@/components/underWay'
import type { Persons } from '@/domain/directCars/quote'
import { offeredByAll } from '@/navigator'
import type { Page } from '@/page'

type TakePersons = (entered: Persons, isKnown: boolean) => void

/**
 * Keeps the persons who are entered on the page above, for whoever goes back there. Until an insurer knows them they are
 * lost with this page, which is asked about first.
 */
export function keepPersons(page: Page, take: (entered: Persons) => void) {
  let entered: Persons | undefined
  const keep = useTyped(page, () => entered)
  const takePersons: TakePersons = (persons, isKnown) => {
    entered = persons
    take(persons)
    if (isKnown) keep()
  }
  page.offer({ takePersons })
}

/** Gives them to the page below. */
export const handDown = (page: Page, entered: Persons, isKnown: boolean) =>
  offeredByAll<TakePersons>(page, 'takePersons').at(-1)?.(entered, isKnown)

/** The persons as the covers page below knows them, on which the car was quoted. */
export const personsBelow = (page: Page) => offeredByAll<() => Persons>(page, 'knownPersons').at(-1)?.()
