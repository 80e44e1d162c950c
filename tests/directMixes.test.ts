import { beforeEach, expect, it, vi } from 'vitest'
import { enter, type Line } from '@/components/rows/line'
import { fieldOf, parties } from '@/domain/directCars/personForm'
import { fieldsOf, personIn } from '@/domain/directCars/persons'
import { wholeQuote } from '@/domain/directCars/quote'
import { tomorrow } from '@/domain/directCars/starts'
import { directQuote } from '@/handover'
import { navigateBack, navigateTo } from '@/navigator'
import { useCovers } from '@/pages/index/choicePlantedNew'
import { useParticipants } from '@/pages/index/participant'
import { useLicence } from '@/pages/index/perfectTravelInfo'
import { hurry, runPage, sentTo, settled, signIn, startApp } from './app'
import { chance } from './random'

vi.mock('@/platform/camera', () => ({ takePictures: async () => [{ path: 'a photo', size: 9 }] }))
vi.mock('@/platform/picture', () => ({ readBase64: async (text: string) => text }))
vi.mock('@/frame/dialog', () => ({ openDialog: async () => false, closeDialog() {} }))

beforeEach(() => signIn(startApp()).then(hurry))

/** All that is known of the second car, or of the second person, has three twos. The third person is a company. */
const known = (n: number, fields: string) =>
  Object.fromEntries(fields.split(' ').map((field) => [field, `${n}${n}${n}`]))
const licenceOf = (n: number) =>
  known(n, 'carVin engineNo licenseNo ownerName moldName registerDate seatCount tonCount carLotEquQuality')
const personOf = (n: number) => ({
  IdCard: `13010219880512${n}${n}${n}${n}`,
  Phone: `13912345${n}${n}${n}`,
  Email: `a${n}${n}${n}@norvane.com`,
  ...known(n, 'Name Sex Birthday Nation Office CardStartDate CardEndDate Native Area Address Legal'),
})
const whose = (record: object) => [...new Set(JSON.stringify(record).match(/([1-9])\1\1/g))].map((text) => +text[0])

/** A car of the first person, whom it is insured for and by, as it was quoted before. */
function leaveQuote() {
  const besides = known(1, 'ownerIdCard runMiles fuelType certificateNo vehicleNo purchasePrice transferDate')
  const codes = { chgOwnerFlag: 'Y', vehicleType: 'A01', cityCode: '130100' }
  const quote = wholeQuote({ carInfo: { ...licenceOf(1), ...besides, ...codes }, channelInfo: { channelCode: '3' } })
  for (const { prefix } of parties) Object.assign(quote.carPersonInfo, fieldsOf(personOf(1), prefix))
  quote.carRiskInfos = { mtplStatus: 1, startTimeMtpl: tomorrow() }
  directQuote.toCover.write(quote)
}

const seeds = Array.from({ length: 25 }, (_, place) => place + 1)

it.each(seeds)('insurers hear of one car, and of one person in each role: %i', async (seed) => {
  const { random } = chance(seed)

  /** Photographs a paper on which not all can be read, and types what is missing; or types everything. */
  async function tell<Entry>(all: object, photograph: () => unknown, lines: Line<Entry>[], entry: Entry & object) {
    const isRead = random(3) > 0
    const data = Object.fromEntries(Object.entries(all).filter((_, place) => !place || random(2)))
    if (isRead) vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data }))
    if (isRead) await photograph()
    for (const line of lines) {
      const answer = Object.entries(all).find(([field]) => String(line.field).endsWith(field))?.[1]
      if (answer && !(isRead && entry[line.field])) enter(line, entry, answer)
    }
  }

  leaveQuote()
  navigateTo('/pages/index/choicePlantedNew', { icod: '1' })
  const covers = runPage(useCovers)
  let car = 1
  for (let turn = 0; turn < 4; turn++) {
    if (random(2)) {
      car = 1 + random(3)
      covers.unit.changeCar()
      const licence = runPage(useLicence)
      await settled()
      await tell(licenceOf(car), licence.photograph, licence.lines, licence.car)
      await licence.save()
      covers.unit.models.take(known(car, 'modelCode purchasePrice displacement'))
    }
    await covers.next()

    const { form, next } = runPage(useParticipants)
    Object.assign(form.same, { insuredIsOwner: false, applicantIsInsured: false })
    const named = form.blocks.map(() => 1 + random(3))
    for (const [place, block] of form.blocks.entries()) {
      form.persons[fieldOf(block.prefix, 'IdType')] = named[place] === 3 ? '9' : '1'
      await tell(personOf(named[place]), () => form.photograph(block), block.lines(form.persons), form.persons)
    }
    await next()

    const { carInfo, carPersonInfo } = sentTo('/quote/postPrice').at(-1)
    const told = [carInfo, ...parties.map(({ prefix }) => personIn(carPersonInfo, prefix))]
    expect(told.map(whose), JSON.stringify(told)).toEqual([car, ...named].map((n) => [n]))
    navigateBack(2)
  }
})
