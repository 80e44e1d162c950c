import { beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { navigateTo, pressBack, reLaunch, topPage } from '@/navigator'
import { pageKey, type Page } from '@/page'
import { homePage } from '@/routes'
import { findOffer } from '../demo/cars/direct/offers'
import { rowsOf } from '../demo/store'
import { hurry, settled, signIn, startApp } from './app'
import { chance } from './random'

vi.mock('@/platform/share', () => ({
  prepareCard: async () => async () => {},
  preparePicture: async () => async () => {},
}))
vi.mock('@/platform/qr', () => ({ createQrCodeImg: () => 'data:,' }))
// The agent looks first where the app says so, but doesn't always wait for a verdict.
const agent = vi.hoisted(() => ({ leaves: (): boolean => false }))
vi.mock('@/frame/dialog', () => ({
  openDialog: async ({ buttons }: { buttons?: string[] }) => !buttons || (buttons[1] === '离开' && agent.leaves()),
  closeDialog() {},
}))

beforeEach(() => void hurry())

/** The page on top as the agent sees it, also once they have come back to it. */
const drawn = new Map<Page, HTMLElement>()
async function screen() {
  const page = topPage.value!
  if (drawn.has(page)) return drawn.get(page)!
  const place = document.createElement('div')
  drawn.set(page, place)
  page.surface.value = place
  createApp((await page.row.view()).default)
    .provide(pageKey, page)
    .mount(place)
  page.begin()
  page.ready()
  return place
}

const moment = () => new Promise((resolve) => setTimeout(resolve, 500))

/** What is asked of an insurer only once. Photos are looked at as often as the agent wants. */
const verdicts = /againSubmitInfo|commitUdwrt|bohaiChannel.carProposalUndwrt|carProposalSave|sendUnderwrite/
const sales = /insertPolicy|payOrder/

/** Which offer, by whatever name its insurer is told. */
const idIn = (request: string) => request.match(/(?:Id"?[=:]"?D?|id=|Undwrt\/|Save\/)(\d+)/)![1]

const seeds = Array.from({ length: 10 }, (_, place) => place + 1)

it.each(seeds)('an offer is underwritten once and becomes one policy, at the price on screen: %i', async (seed) => {
  const { random } = chance(seed)
  agent.leaves = () => !random(2)
  const demo = startApp()
  await signIn(demo)
  reLaunch(homePage)
  const offers = rowsOf(demo.directOffers, demo.agents[0]).filter(({ policyState }) => !policyState)
  for (const offer of offers) {
    offer.record.carRiskInfos.policyType = 1
    offer.photos = [{ id: '1', fileType: '', content: new Uint8Array() }]
  }

  const faults: string[] = []
  const asked = new Set<string>()
  let seen = ''
  const late: (() => void)[] = []
  const services = vi.mocked(fetch).getMockImplementation()!
  vi.mocked(fetch).mockImplementation(async (address, init) => {
    const path = new URL(String(address)).pathname
    const [isVerdict, isSale] = [verdicts, sales].map((paths) => paths.test(path))
    if (!isVerdict && !isSale) return services(address, init)

    const id = idIn(`${String(address)} ${String(init!.body)}`)
    const { record, policyState } = findOffer(demo, demo.agents[0], id)!
    // Until its photos are there, the persons of a proposal can be named anew.
    const isRepeated = path.includes('carProposalSave') ? policyState === '2' : asked.has(id)
    if (isVerdict && isRepeated) faults.push(`${path} again`)
    if (path.endsWith('insertPolicy') && policyState) faults.push(`${id} becomes another policy`)
    if (!seen.includes(String(record.carRiskInfos.sumPremium))) faults.push(`${path} at another price`)
    if (isVerdict) asked.add(id)

    // Underwriters take their time. What makes a policy may do so without a reply.
    if (isVerdict && !random(3)) await new Promise<void>((come) => late.push(come))
    const reply = await services(address, init)
    if (!path.endsWith('payOrder') && !random(4)) throw new TypeError('lost')
    if (isVerdict && !random(4)) return Response.json({ code: 200, data: null })
    return reply
  })

  for (let step = 0; step < 40; step++) {
    if (!/index\/(Ins|ins|ts)|upLoadFiles/.test(topPage.value!.route)) {
      late.splice(0).forEach((come) => come())
      await settled()
      reLaunch(homePage)
      navigateTo('/pages/index/InsuranceCompanyOfferDetailsNew', { quoteId: offers[random(offers.length)].id })
    }
    const place = await screen()
    await (late.length ? moment() : settled())
    // The insurer's answer has led on.
    if (drawn.get(topPage.value!) !== place) continue
    const code = place.querySelector<HTMLInputElement>('input[placeholder*="验证码"]')
    if (code) {
      code.value = '1234'
      code.dispatchEvent(new Event('input'))
    }
    seen = place.textContent!
    // Whoever waits grows impatient.
    if (random(late.length ? 2 : 6)) [...place.querySelectorAll<HTMLElement>('.pill.main')].at(-1)?.click()
    else pressBack()
    await moment()
    if (!random(4)) late.splice(0).forEach((come) => come())
  }
  late.forEach((come) => come())
  expect(faults).toEqual([])
})
