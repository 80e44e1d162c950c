import { beforeEach, expect, it, vi } from 'vitest'
import type { PricedEntry } from '@/components/proposals/pricedEntry'
import type { Entries } from '@/components/proposals/useEntries'
import type { useProductPicker } from '@/components/proposals/useProductPicker'
import { todayText } from '@/domain/date'
import type { Bundle } from '@/domain/proposals/entries'
import { applicantOf, type Member } from '@/domain/proposals/familyPlan'
import { bornYearsAgo, type Person } from '@/domain/proposals/persons'
import type { RiskItem } from '@/domain/trial/product'
import { navigateTo } from '@/navigator'
import { usePersonalPlan } from '@/pages/threeP/prospectus/index'
import { useComparison } from '@/pages/threeP/prospectus/contrast'
import { useFamilyPlan } from '@/pages/threeP/prospectus/indexHome'
import { runPage, signIn, startApp } from './app'
import { chance } from './random'

vi.mock('@/frame/dialog', () => ({ openDialog: async () => true, closeDialog() {} }))

interface Asked {
  productId: string
  birthday?: string
  insureBirthday?: string
  mainRisk?: Pick<RiskItem, 'amount'>
}
const whatFor = ({ productId, birthday, insureBirthday, mainRisk }: Asked) =>
  [todayText(), productId, birthday, insureBirthday, mainRisk?.amount].join()

let random: (below: number) => number
beforeEach(async () => {
  // Midnight comes when a test lets a day go by, never between a price and the look at it.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], now: new Date().setHours(12) })
  const demo = startApp()
  await signIn(demo)
  vi.mocked(fetch).mockImplementation(async (address, init) => {
    if (!String(address).endsWith('productComputeChange')) return demo.fetch(new Request(address, init))
    const asked: Asked = JSON.parse(String(init!.body))
    const pricedFor = whatFor(asked)
    await new Promise((resolve) => setTimeout(resolve, random(2000)))
    if (!random(3)) return Response.json({ code: 400, message: '超限' })
    const mainRisk = { amount: 1, minAmount: 1, maxAmount: 99, rangeAmountMultiple: 1, ...asked.mainRisk }
    return Response.json({ code: 200, data: { productRateVO: { mainRisk, pricedFor } } })
  })
})

interface Book<Group extends Bundle<PricedEntry>> {
  picker: ReturnType<typeof useProductPicker<Group>>
  entries: Entries<Group>
  bundles: () => Group[]
  /** The insured, and the applicant if there is one. */
  personsOf: (bundle: Group) => Person[]
  /** Adds a bundle, or removes one. */
  more?: () => unknown
  fewer?: () => unknown
}

/** An agent in a hurry, who waits for nothing and changes everything. */
async function compose<Group extends Bundle<PricedEntry>>(book: Book<Group>) {
  const { picker, entries, bundles, personsOf, more, fewer } = book
  const oneOf = <Item>(items: Item[]) => items[random(items.length)]
  const pick = () => picker.pick({ id: oneOf(['A', 'B', 'C']) })
  const acts: ((bundle: Group, entry?: PricedEntry) => unknown)[] = [
    (bundle) => (picker.open(bundle), pick()),
    (bundle) => (picker.open(bundle), pick()),
    pick,
    () => (picker.shown.value = false),
    (bundle) => (oneOf(personsOf(bundle)).birthday = bornYearsAgo(20 + random(5))),
    (bundle, entry) => entry && entries.open(bundle, entry),
    () => {
      if (!entries.panelShown.value) return
      entries.opened.value!.entry.product.mainRisk!.amount = 2 + random(9)
      entries.shape()
    },
    () => entries.panelShown.value && entries.close(random(2) > 0),
    (bundle, entry) => entry && entries.remove(bundle, entry),
    (bundle, entry) => entry?.tip && entries.retry(bundle, entry),
    () => void vi.setSystemTime(Date.now() + 86_400_000),
    () => more?.(),
    () => fewer?.(),
  ]
  for (let turn = 1; turn <= 80; turn++) {
    const bundle = oneOf(bundles())
    oneOf(acts)(bundle, oneOf(bundle.entries))
    await vi.advanceTimersByTimeAsync(random(3) && random(3000))
    if (turn % 8) continue
    entries.close()
    await vi.advanceTimersByTimeAsync(60_000)
    await Promise.all([entries.settled(), vi.advanceTimersByTimeAsync(60_000)])
    bundles().forEach(check)
  }

  function check(bundle: Group) {
    const [{ birthday }, applicant] = personsOf(bundle)
    for (const { product } of bundle.entries.filter(({ tip }) => !tip)) {
      const { id: productId, mainRisk } = product
      const asked = { productId, birthday, insureBirthday: applicant?.birthday, mainRisk }
      expect(product).toMatchObject({ pricedFor: whatFor(asked) })
    }
    expect(new Set(bundle.entries.map(({ product }) => product.id)).size).toBe(bundle.entries.length)
  }
}

const books = [
  () => {
    navigateTo('/pages/threeP/prospectus/index')
    const { plan, picker, entries } = runPage(usePersonalPlan)
    return compose({ picker, entries, bundles: () => [plan], personsOf: () => [plan.insured] })
  },
  () => {
    navigateTo('/pages/threeP/prospectus/indexHome')
    const { plan, picker, entries, add: more, remove } = runPage(useFamilyPlan)
    const personsOf = (member: Member) => [member, applicantOf(plan, member)]
    const fewer = () => plan.members[1] && remove(plan.members[1])
    return compose({ picker, entries, bundles: () => plan.members, personsOf, more, fewer })
  },
  () => {
    navigateTo('/pages/threeP/prospectus/contrast')
    const { comparison, picker, entries, addScheme: more, removeScheme } = runPage(useComparison)
    const personsOf = () => [comparison.insured, comparison.applicant]
    const fewer = () => comparison.schemes[2] && removeScheme(comparison.schemes[random(3)])
    return compose({ picker, entries, bundles: () => comparison.schemes, personsOf, more, fewer })
  },
]

it.each(Array.from({ length: 60 }, (_, place) => place + 1))('every product has a price of its own: %i', (seed) => {
  const book = books[seed % 3]
  random = chance(seed).random
  return book()
})
