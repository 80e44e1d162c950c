import { markRaw, reactive, ref, shallowRef, watch } from 'vue'
import { useTrial } from '@/components/trial/useTrial'
import { correctAmounts } from '@/domain/trial/amounts'
import type { Product } from '@/domain/trial/product'
import type { Bundle, Entry } from '@/domain/proposals/entries'
import {
  dropWaivers,
  isOutOfAge,
  requestFor,
  takePrice,
  type BookKind,
  type Occasion,
  type Persons,
} from '@/domain/proposals/pricing'
import { isOnTop } from '@/navigator'
import { showNotice } from '@/notices'
import type { Page } from '@/page'

export interface PricedEntry extends Entry {
  /** By what is known, the insured can't have the product. */
  isOutOfAge: boolean
  /**
   * The product as it was when it was opened or last priced, as a text that no change can reach. Empty once other
   * persons stand for it.
   */
  kept: string
  trial: Pick<ReturnType<typeof useTrial>, 'price' | 'settled'>
}

interface Host<Group> {
  kind: BookKind
  bundles: () => Group[]
  personsOf: (bundle: Group) => Persons
}

export type Entries<Group extends Bundle<PricedEntry> = Bundle<PricedEntry>> = ReturnType<typeof useEntries<Group>>

/** The products of a proposal book, and that each has the price for its persons whatever changes. */
export function useEntries<Group extends Bundle<PricedEntry>>(page: Page, { kind, bundles, personsOf }: Host<Group>) {
  /** The one that the agent shapes in the trial panel. */
  const opened = shallowRef<{ bundle: Group; entry: PricedEntry }>()
  const panelShown = ref(false)
  const pricing = new Set<Promise<void>>()
  /** How many products the insured turned out to be too old or too young for. */
  let refused = 0

  function newEntry({ id, prodName, insOrganCodeId, prodSort }: Product) {
    const entry: PricedEntry = reactive({
      product: { id, prodName, insOrganCodeId, prodSort },
      tip: '',
      isOutOfAge: false,
      kept: '',
      trial: markRaw(useTrial({ take, miss, during: page.during })),
    })

    function take({ productRateVO }: { productRateVO: Parameters<typeof takePrice>[1] }) {
      takePrice(entry.product, productRateVO)
      entry.tip = ''
      keep(entry)
    }
    function miss(reason: string) {
      entry.tip = reason
      if (!entry.isOutOfAge && isOnTop(page)) showNotice(reason, { duration: 2500 })
    }
    return entry
  }

  function keep(entry: PricedEntry) {
    entry.kept = JSON.stringify([entry.product, entry.tip])
  }

  /** Asks for the product as the service sells it usually. Nothing when it doesn't. */
  async function quote(product: Product) {
    const entry = newEntry(product)
    entry.trial.price(() => ({ productId: product.id }))
    await entry.trial.settled()
    return entry.product.mainRisk && entry
  }

  /** Puts a quoted product into the book, unless the insured can't have it, and lets the agent shape it. */
  async function add(bundle: Group, quoted: PricedEntry) {
    bundle.entries.push(quoted)
    await price([{ bundle, entry: quoted }], 'picked')
    if (bundle.entries.includes(quoted)) open(bundle, quoted)
  }

  function ask(bundle: Group, entry: PricedEntry, occasion: Occasion) {
    entry.trial.price(() => {
      const { product } = entry
      const persons = personsOf(bundle)
      if (occasion === 'shaped') correctAmounts(product, 'proposal').forEach((fault) => page.tell(fault))
      const reason = dropWaivers(kind, occasion, product, persons)
      if (reason && occasion === 'shaped') showNotice(reason, { duration: 2500 })
      return requestFor(product, persons)
    })
  }

  /** Ends when all have a price, or none, and those that the insured is too old or too young for are gone. */
  function price(asked: { bundle: Group; entry: PricedEntry }[], occasion: Occasion) {
    for (const { bundle, entry } of asked) {
      // What the agent has just chosen is the service's to judge.
      entry.isOutOfAge = occasion !== 'shaped' && isOutOfAge(entry.product, personsOf(bundle))
      if (occasion === 'persons') entry.kept = ''
      ask(bundle, entry, occasion)
    }
    const work = Promise.all(asked.map(({ entry }) => entry.trial.settled())).then(removeOutOfAge)
    pricing.add(work)
    return work.finally(() => pricing.delete(work))
  }

  function removeOutOfAge() {
    const names = new Set<string | undefined>()
    for (const bundle of bundles()) {
      const gone = bundle.entries.filter((entry) => entry.isOutOfAge)
      gone.forEach((entry) => (names.add(entry.product.prodName), remove(bundle, entry)))
    }
    refused += names.size
    if (names.size) page.tell([...names, '投保年龄选择有误，请重新选择！'].join(','))
  }

  function remove(bundle: Group, entry: PricedEntry) {
    bundle.entries.splice(bundle.entries.indexOf(entry), 1)
  }

  const all = () => bundles().flatMap((bundle) => bundle.entries.map((entry) => ({ bundle, entry })))

  /** What the prices of a bundle depend on. */
  function dependsOn(bundle: Group) {
    const { insured, applicant, insuredIsApplicant } = personsOf(bundle)
    return [insured, applicant].map((person) => person && person.birthday + person.sex).join() + insuredIsApplicant
  }
  const priced = new WeakMap<Group, string>()
  watch(
    () => bundles().map(dependsOn),
    () => {
      const changed = bundles().filter((bundle) => priced.get(bundle) !== dependsOn(bundle))
      changed.forEach((bundle) => priced.set(bundle, dependsOn(bundle)))
      const asked = all().filter(({ bundle }) => changed.includes(bundle))
      if (asked.length) price(asked, 'persons')
    },
    { immediate: true },
  )

  function open(bundle: Group, entry: PricedEntry) {
    keep(entry)
    opened.value = { bundle, entry }
    panelShown.value = true
  }

  /** What was priced stays. What wasn't gives way to what was there before, unless the agent `confirmed` it. */
  async function close(confirmed = false) {
    const entry = opened.value?.entry
    panelShown.value = false
    if (!entry || confirmed) return
    await entry.trial.settled()
    if (entry.tip && entry.kept) [entry.product, entry.tip] = JSON.parse(entry.kept)
  }

  return {
    opened,
    panelShown,
    quote,
    add,
    open,
    close,
    /** Of the opened product. */
    insuredIsApplicant: () => opened.value && personsOf(opened.value.bundle).insuredIsApplicant,
    /** The opened product has been shaped. */
    shape: () => opened.value && price([opened.value], 'shaped'),
    /** Asks again for a price that didn't come. */
    retry: (bundle: Group, entry: PricedEntry) => price([{ bundle, entry }], 'shaped'),
    async remove(bundle: Group, entry: PricedEntry) {
      if (await page.ask({ text: '是否删除此产品？' })) remove(bundle, entry)
    },
    /** Ends when no price is on its way any more, with whether all products are still there. */
    async settled() {
      const before = refused
      while (pricing.size) await Promise.all(pricing)
      return refused === before
    },
  }
}
