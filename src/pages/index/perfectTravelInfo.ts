import { reactive, shallowRef, watch } from 'vue'
import { carChannel } from '@/carChannels'
import { readPhoto } from '@/components/directCars/readPhoto'
import { useTyped } from '@/components/underWay'
import { sameCode } from '@/domain/codes'
import { certificateKinds, plateKinds } from '@/domain/directCars/codes'
import { codesOfPlate, licenceFields, licenceOf, savingFault } from '@/domain/directCars/licence'
import { carWith, isOtherCar, withLicence } from '@/domain/directCars/papers'
import { isCarChange, wholeQuote, type Car } from '@/domain/directCars/quote'
import { sameDates } from '@/domain/identity'
import { oneAtATime } from '@/domain/timing'
import { directQuote } from '@/handover'
import { isOnTop, navigateBack, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { showSuccess, toast } from '@/prompts'
import { carService } from '@/services'
import { codedTitles, licenceLines, typedFields, type CarCodes } from './perfectTravelInfo/lines'

interface DictionaryRow {
  type: string
  name: string
  value: string
}

/** The dictionaries of coded fields, by their type. */
const usualDictionaries: Partial<Record<keyof Car, string>> = {
  vehicleType: '0036',
  userNature: '0035',
  licenseColor: '0037',
  fuelType: '0038',
  carInsuredRelation: '9006',
}

/** How many kinds of vehicles are offered: only cars are insured here. */
const offeredKinds = 2

const given = (car: Partial<Car>) =>
  Object.fromEntries(Object.entries(car).filter(([, value]) => value)) as Partial<Car>

/** The data of a car's licence: for a quote that begins, or of a car that is changed on the cover page. */
export function useLicence(page: Page) {
  const handed = directQuote.found.take()
  const change = handed && isCarChange(handed) ? handed : undefined
  const quote = wholeQuote(handed && !isCarChange(handed) ? handed : undefined)
  const before = change?.car_change ?? quote.carInfo
  const { channelCode } = (change ?? quote).channelInfo
  const { cityCode } = before
  const { licence: needs } = carChannel(channelCode)
  const asked = licenceFields(needs, cityCode)
  const typed = typedFields.filter((field) => asked.includes(field))

  /** For a new quote the licence itself is to be read: what is typed begins empty. */
  const car = reactive(licenceOf(before, needs, cityCode))
  if (!change) for (const field of typed) Object.assign(car, { [field]: '' })
  const keep = useTyped(page, () => car)

  /** The car over which another one may be typed. */
  let entered = { ...car }
  function forgetDates() {
    if (!isOtherCar(entered, car)) return
    for (const field of sameDates(entered, car)) Object.assign(car, { [field]: '' })
    entered = { ...car }
  }

  const codes = shallowRef<CarCodes>({ licenseType: plateKinds, certificateType: certificateKinds })
  const lines = licenceLines(needs, cityCode, () => codes.value)
  const typedOf = (told: Partial<Car>) => given(Object.fromEntries(typed.map((field) => [field, told[field]])))
  const missingList = () => codedTitles.find(([field]) => asked.includes(field) && !codes.value[field]?.length)

  async function loadCodes() {
    const reply = await carService(page).form<DictionaryRow[]>('/common/selectDict', { channelCode })
    if (!reply) return
    const codesIn = (dictionary: string) =>
      (reply.data ?? []).filter(({ type }) => type === dictionary).map(({ value: code, name }) => ({ code, name }))
    const dictionaries = Object.entries({ ...usualDictionaries, ...needs.dictionaries })
    const read: CarCodes = Object.fromEntries(dictionaries.map(([field, dictionary]) => [field, codesIn(dictionary)]))
    const vehicleType = read.vehicleType?.filter(
      ({ code }, position) => position < offeredKinds || code === String(before.vehicleType),
    )
    codes.value = { ...codes.value, ...read, vehicleType }
    chooseFirst()
  }

  /** A code that is missing, or that isn't offered, is the first one. */
  function chooseFirst() {
    for (const [field] of codedTitles) {
      const offered = codes.value[field] ?? []
      const isOffered = offered.some(({ code }) => sameCode(code, car[field]))
      if (field in car && offered.length && !isOffered) Object.assign(car, { [field]: offered[0].code })
    }
  }

  // At once: a plate that is still being typed when the agent submits counts as well.
  watch(
    () => car.licenseNo,
    () => {
      Object.assign(car, codesOfPlate(car))
      chooseFirst()
    },
    { flush: 'sync' },
  )

  async function photograph() {
    const reading = await readPhoto<Partial<Car>>(page, 'vehicleLicense')
    if (!reading) return
    const told = typedOf(reading)
    // Until a car is entered, the codes are those of the one that was looked up.
    const isEntered = car.carVin || car.engineNo || car.licenseNo
    const known = isEntered || !isOtherCar(before, told) ? car : licenceOf(typedOf(car), needs, cityCode)
    Object.assign(car, licenceOf(carWith(known, told), needs, cityCode))
    chooseFirst()
    toast('识别成功', { duration: 2000, success: true })
  }

  async function save() {
    hideBoard()
    forgetDates()
    const fault = savingFault(car, needs, cityCode)
    if (fault) return toast(fault)
    const missing = missingList()
    if (missing) {
      toast(`${missing[1]}没有加载成功，请稍后再提交`)
      return loadCodes()
    }

    // What was left empty for a new quote is as the service knows it.
    const saved = change ? { ...car } : licenceOf(carWith(before, given(car)), needs, cityCode)
    if (!(await carService(page).post('/vehicle/updateVehicle', saved))) return
    keep()
    entered = { ...car }
    // Whoever goes back before the notice has gone takes it along.
    if (change && isOnTop(page)) directQuote.changedCar.write(saved)
    await showSuccess('保存成功', 1000)
    if (isOnTop(page)) handOn(saved)
  }

  function handOn(saved: Partial<Car>) {
    if (change) return navigateBack()
    // Last year's policy was that of the car before.
    const covers = isOtherCar(quote.carInfo, saved) ? { carRiskInfos: {} } : {}
    directQuote.found.write({ ...quote, ...covers, ...withLicence(quote, saved) })
    navigateTo('/pages/index/query_information')
  }

  page.onReady(() => void loadCodes().then(keep))

  const once = oneAtATime()
  return { car, lines, photograph: once(photograph), save: once(save) }
}
