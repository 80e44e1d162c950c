import { ref, shallowRef, watch } from 'vue'
import { todayText } from '@/domain/date'
import type { Bundle } from '@/domain/proposals/entries'
import {
  dropWaivers,
  isOutOfAge,
  requestFor,
  type BookKind,
  type Occasion,
  type Persons,
} from '@/domain/proposals/pricing'
import { correctAmounts } from '@/domain/trial/amounts'
import type { Product } from '@/domain/trial/product'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { keep, newEntry, restore, type PricedEntry } from './pricedEntry'

interface Host<Group> {
  kind: BookKind
  bundles: () => Group[]
  personsOf: (bundle: Group) => Persons
}

/** A product and where it stands. */
interface Place<Group> {
  bundle: Group
  entry: PricedEntry
}

export type Entries<Group extends Bundle<PricedEntry> = Bundle<PricedEntry>> = ReturnType<typeof useEntries<Group>>

/** The products of a proposal book. Each has the price for its persons, whatever changes. */
export function useEntries<Group extends Bundle<PricedEntry>>(page: Page, { kind, bundles, personsOf }: Host<Group>) {
  /** The one that the agent shapes, or has last shaped, in the trial panel. */
  const opened = shallowRef<Place<Group>>()
  const panelShown = ref(false)
  const pricing = new Set<Promise<void>>()
  /** How many products the insured turned out to be too old or too young for. */
  let refused = 0

  /** What prices depend on, besides the day. */
  function textOf({ insured, applicant, insuredIsApplicant }: Persons) {
    const facts = [insured, applicant].flatMap((person) => [person?.birthday, person?.sex])
    return JSON.stringify([...facts, insuredIsApplicant])
  }

  const isForOthers = ({ bundle, entry }: Place<Group>) => entry.persons !== textOf(personsOf(bundle))
  const isOfAnotherDay = ({ entry }: Place<Group>) => entry.pricedOn !== todayText()

  function priceOutdated() {
    const places = bundles().flatMap((bundle) => bundle.entries.map((entry) => ({ bundle, entry })))
    const forOthers = places.filter(isForOthers)
    if (forOthers.length) price(forOthers, 'persons')
    const ofAnotherDay = places.filter(isOfAnotherDay)
    if (ofAnotherDay.length) price(ofAnotherDay, 'overnight')
  }
  watch(() => bundles().map((bundle) => textOf(personsOf(bundle))), priceOutdated)

  /** Ends when all have a price, or none, and those that the insured is too old or too young for are gone. */
  function price(places: Place<Group>[], occasion: Occasion) {
    places.forEach((place) => ask(place, occasion))
    const work = Promise.all(places.map(({ entry }) => entry.trial.settled())).then(removeOutOfAge)
    pricing.add(work)
    return work.finally(() => pricing.delete(work))
  }

  function ask(place: Place<Group>, occasion: Occasion) {
    const { bundle, entry } = place
    const persons = personsOf(bundle)
    // What was priced for others, or on another day, never comes back.
    if (isForOthers(place) || isOfAnotherDay(place)) entry.kept = ''
    Object.assign(entry, { persons: textOf(persons), pricedOn: todayText() })
    // What the agent has just chosen is the service's to judge.
    entry.isOutOfAge = occasion !== 'shaped' && isOutOfAge(entry.product, persons)

    entry.trial.price(() => {
      if (occasion === 'shaped') correctAmounts(entry.product, 'proposal').forEach((fault) => page.tell(fault))
      const reason = dropWaivers(kind, occasion, entry.product, persons)
      // What comes with a new product, the agent hasn't chosen.
      if (occasion !== 'picked' && reason) toast(reason, { duration: 2500 })
      return requestFor(entry.product, persons)
    })
  }

  function removeOutOfAge() {
    const names = new Set<string | undefined>()
    for (const bundle of bundles()) {
      for (const entry of bundle.entries.filter(({ isOutOfAge }) => isOutOfAge)) {
        names.add(entry.product.prodName)
        remove(bundle, entry)
      }
    }
    refused += names.size
    if (names.size) page.tell([...names, '投保年龄选择有误，请重新选择！'].join(','))
  }

  function remove(bundle: Group, entry: PricedEntry) {
    // It may have gone already.
    bundle.entries = bundle.entries.filter((other) => other !== entry)
  }

  function open(bundle: Group, entry: PricedEntry) {
    // Until its price comes, what stands there has that of before.
    if (!entry.trial.pending.value) keep(entry)
    opened.value = { bundle, entry }
    panelShown.value = true
  }

  return {
    opened,
    panelShown,
    /** Whether the insured of the opened product applies for themselves. */
    insuredIsApplicant: () => opened.value && personsOf(opened.value.bundle).insuredIsApplicant,

    /** Asks for the product as the service sells it usually. Nothing when it doesn't. */
    async quote(product: Product) {
      const entry = newEntry(page, product)
      entry.trial.price(() => ({ productId: product.id }))
      await entry.trial.settled()
      return entry.product.mainRisk && entry
    },
    /** Puts a quoted product into the book, unless the insured can't have it, and lets the agent shape it. */
    async add(bundle: Group, entry: PricedEntry) {
      bundle.entries.push(entry)
      await price([{ bundle, entry }], 'picked')
      if (bundles().includes(bundle) && bundle.entries.includes(entry)) open(bundle, entry)
    },
    async remove(bundle: Group, entry: PricedEntry) {
      if (await page.ask({ text: '是否删除此产品？' })) remove(bundle, entry)
    },

    open,
    /** The opened product has been shaped. */
    shape: () => opened.value && price([opened.value], 'shaped'),
    /** What was priced stays. What wasn't gives way to what was there before, unless the agent `confirmed` it. */
    async close(confirmed = false) {
      // An amount that is being typed counts.
      hideBoard()
      panelShown.value = false
      const entry = opened.value?.entry
      if (!entry || confirmed) return
      await entry.trial.settled()
      restore(entry)
    },

    /** Asks again for a price that didn't come. */
    retry: (bundle: Group, entry: PricedEntry) => price([{ bundle, entry }], 'shaped'),
    /** Ends when no price is on its way any more, with whether all products are still there. */
    async settled() {
      const before = refused
      priceOutdated()
      while (pricing.size) await Promise.all(pricing)
      return refused === before
    },
  }
}
