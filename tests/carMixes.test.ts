import { beforeEach, expect, it, vi } from 'vitest'
import { enter } from '@/components/rows/line'
import { isMissing, type RuledLine } from '@/components/shie/rules'
import { emptyQuoteForm, type QuoteForm } from '@/domain/shie/quoteForm'
import { carQuote, carSettings } from '@/handover'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { useVehicleInfo } from '@/pages/shie/collectVehicleInfo'
import { usePapers } from '@/pages/shie/discern/discern'
import { coverKinds } from '../demo/cars/settings'
import { runPage, settled, signIn, startApp } from './app'
import { chance } from './random'

vi.mock('@/platform/camera', () => ({ takePictures: async () => [{ path: 'a photo', size: 9 }] }))
vi.mock('@/frame/dialog', () => ({ openDialog: async () => true, closeDialog() {} }))
vi.mock('@/platform/picture', () => ({ readBase64: async (text: string) => text }))

beforeEach(() => signIn(startApp()).then(() => carSettings.covers.write(coverKinds as never)))

/** All that is known of the second car, or of the second party, has three twos. The third party is a company. */
const known = (n: number, fields: string) =>
  Object.fromEntries(fields.split(' ').map((field) => [field, `${n}${n}${n}`]))
const licenceOf = (n: number) => known(n, 'frameNo engineNo licenseNo autoModelName issueDate ownerName usageAttribute')
const numbersOf = (n: number) => ({ idCard: `13010219880512${n}${n}${n}${n}`, mobile: `13912345${n}${n}${n}` })
const paperOf = (n: number) =>
  n === 3 ? known(n, 'orgCompanyName orgCertificateNo') : { idCard: numbersOf(n).idCard, ...known(n, 'name nation') }
const whose = (record: object) => [...new Set(JSON.stringify(record).match(/([1-9])\1\1/g))].map((text) => +text[0])

const roles = ['ownerInfo', 'applicantInfo', 'insuredInfo'] as const

/** The quote as an order for the first car has left it, with the first person in all roles. */
function leaveOrder() {
  const form: QuoteForm = { ...emptyQuoteForm(), sameToCarOwner: false, sameToApplicant: false }
  Object.assign(form.carInfo, licenceOf(1), known(1, 'firstRegisterDate seats tempLicenseNo carPrice'))
  for (const role of roles)
    Object.assign(form[role], numbersOf(1), known(1, 'name address birthday email idCardEndDate'))
  const coverageList = [{ coverageCode: '10001', insuredAmount: '111' }]
  const starts = { ...known(1, 'ciBeginDate biBeginDate'), ciDateAtOnce: true }
  carQuote.form.write({ ...form, coverageList, ...known(1, 'carTaxInfo'), ...starts })
}

/** Types what has to be told of another one, or only what is missing. Dates are easily overlooked. */
function type(lines: RuledLine<object>[], entryOf: () => object, n: number, isAnother: boolean, pause = () => {}) {
  const answers: Record<string, string> = { ...numbersOf(n), idType: n === 3 ? '30' : '1' }
  for (const line of lines) {
    const entry = entryOf()
    const isTyped = (isAnother && line.kind !== 'day') || isMissing(line, entry)
    if (!line.missing || line.isAsked?.(entry) === false || !isTyped) continue
    const answer = answers[line.field] ?? `${n}${n}${n}`
    if (line.kind === 'choice') Object.assign(entry, { [line.field]: answer, [`${line.field}Label`]: answer })
    else enter(line, entry, answer)
    pause()
  }
}

const form = '/pages/shie/collectVehicleInfo'
const seeds = Array.from({ length: 25 }, (_, place) => place + 1)

it.each(seeds)('a quote has one car, and one party in each role, whoever was there before: %i', async (seed) => {
  const { random } = chance(seed)
  leaveOrder()
  navigateTo(`${form}?dataEmit=1`)
  let page = runPage(useVehicleInfo)

  /** Photographs a paper on which not all can be read. */
  async function photograph(kind: number, slot: string, paper: object) {
    page.photograph(kind)
    const { tiles, choose, goOn } = runPage(usePapers)
    const data = Object.fromEntries(Object.entries(paper).filter((_, place) => !place || random(2)))
    vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data }))
    const places = Object.values(tiles).flat()
    choose(places.find(({ type }) => type === slot)!)
    await settled()
    goOn()
    page = runPage(useVehicleInfo)
  }

  /** Now and then, also between two fields, and comes back without one. */
  function seekModel() {
    if (random(4)) return
    page.vehicle.find(({ title }) => title === '品牌型号')!.helps![0].run(page.form.carInfo)
    if (topPage.value!.route !== form) navigateBack()
  }

  const told = [1, 1, 1, 1]
  let isFirstCar = true
  for (let turn = 0; turn < 4; turn++) {
    const rowsOf = (place: number) => {
      const { groups, entry } = place
        ? page.sections[place - 1]
        : { groups: [page.vehicle], entry: () => page.form.carInfo }
      return [groups.flat() as RuledLine<object>[], entry] as const
    }
    for (const [place, before] of told.entries()) {
      const n = (told[place] = 1 + random(3))
      const isRead = n !== before && random(2) > 0
      if (isRead && !place) await photograph(1, '3', licenceOf(n))
      else if (isRead) await photograph(place + 1, n === 3 ? '26' : '24', paperOf(n))
      type(...rowsOf(place), n, n !== before && !isRead, seekModel)
    }
    await page.next()
    if (topPage.value!.route === form) {
      type(...rowsOf(0), told[0], false)
      await page.next()
    }
    const { ownerInfo, applicantInfo, insuredInfo, ...car } = carQuote.form.read()!
    const sent = [car, ownerInfo, applicantInfo, insuredInfo]
    expect(sent.map(whose), JSON.stringify(sent)).toEqual(told.map((n) => [n]))
    isFirstCar &&= told[0] === 1
    expect(car.ciDateAtOnce).toBe(isFirstCar)
    navigateBack()
  }
})
