import { reactive } from 'vue'
import { carChannel, type CarChannel } from '@/carChannels'
import { leadTo } from '@/components/leadTo'
import { chosenCode, sameCode, type Code } from '@/domain/codes'
import { inspectionStates, waiverReasons } from '@/domain/directCars/codes'
import { capacityFault, licenceFault, licenceOf } from '@/domain/directCars/licence'
import { isOtherCar, withLicence } from '@/domain/directCars/papers'
import { withoutPersons } from '@/domain/directCars/persons'
import { wholeQuote, type Car, type CarModel, type DirectQuote } from '@/domain/directCars/quote'
import { firstStarts, overnight, startFault, storedStart, tomorrow } from '@/domain/directCars/starts'
import { directQuote } from '@/handover'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { toast } from '@/prompts'
import { carService } from '@/services'
import { keepPersons } from './persons/keepPersons'
import { useModelChoice } from './useModelChoice'

interface City {
  cityCode: string
  cityName: string
}

/** One of the two parts of a car's insurance. It has a start, "yyyy-mm-dd HH:mm", while it is wanted. */
export interface Part {
  title: string
  isOn: boolean
  start: string
}

/** The car for which covers are to be chosen. */
export const carToCover = (): DirectQuote => reactive(wholeQuote(directQuote.toCover.read()))

export type CarToCover = ReturnType<typeof useCarToCover>

/**
 * What is decided about a car whichever covers it gets: its city, its model as the insurer knows it, its owner, and when
 * each part of the insurance begins. The quote is changed in place, but for the parts.
 */
export function useCarToCover(
  page: Page,
  quote: DirectQuote,
  rules: Pick<CarChannel, 'models' | 'licence' | 'startsAtMidnight' | 'price' | 'asksInspection'>,
  modelTaken: (model: CarModel) => void,
) {
  const { carInfo: car, carRiskInfos: before, channelInfo } = quote
  /** It was quoted before, and begins with what was chosen then. */
  const isRepeated = Boolean(page.query.icod) && !quote.isBJ

  // An owner who can't be reached was never entered.
  if (!quote.carPersonInfo.ownerPhone) quote.carPersonInfo = withoutPersons(quote.carPersonInfo)

  /** What nobody has said of the car is as usual. */
  function complete() {
    car.loanVehicleFlag ||= '0'
    changeOwner(car.chgOwnerFlag === 'Y')
    if (!rules.asksInspection) return
    car.carCheckStatus = chosenCode(inspectionStates, car.carCheckStatus)
    car.carCheckReason = chosenCode(waiverReasons, car.carCheckReason)
  }
  complete()

  const first = firstStarts(quote, rules.startsAtMidnight)
  const compulsory = partOf('交强险', before.mtplStatus, before.startTimeMtpl, first.startTimeMtpl)
  const commercial = partOf('商业险', before.motorStatus, before.startTimeMotor, first.startTimeMotor)

  function partOf(title: string, status: Code, stored: string | undefined, start: string): Part {
    const isOn = !isRepeated || sameCode(status, 1)
    return reactive({ title, isOn, start: isOn ? (isRepeated ? storedStart(stored) : start) : '' })
  }

  const turn = (part: Part, isOn: boolean) => Object.assign(part, { isOn, start: isOn ? tomorrow() : '' })

  const models = useModelChoice(page, quote, rules.models, isRepeated && !rules.price, modelTaken)

  const places = reactive({
    areAsked: !car.cityCode || (!page.query.icod && !quote.isBJ),
    cities: [] as City[],
  })

  async function loadCities() {
    places.cities = (await carService(page).get<City[]>('/channelCity/queryCity'))?.data ?? []
  }

  function changeOwner(isOther: boolean) {
    car.chgOwnerFlag = isOther ? 'Y' : 'N'
    if (!isOther) car.transferDate = ''
  }

  function pickTransfer(day: string) {
    if (car.chgOwnerFlag === 'Y') car.transferDate = day
    else toast('请选择是否过户车')
  }

  /** The row that opens the data of the car's licence, by its id. */
  const changeRow = `change-car-${page.id}`

  /** Opens them. They come back changed. */
  function changeCar() {
    const { cityCode } = car
    const { channelCode } = channelInfo
    const known = { ...car, carInsuredRelation: quote.carPersonInfo.carInsuredRelation ?? car.carInsuredRelation }
    const licence = licenceOf(known, carChannel(channelCode).licence, cityCode)
    directQuote.found.write({ navSource: 'x', car_change: { ...licence, cityCode }, channelInfo: { channelCode } })
    navigateTo('/pages/index/perfectTravelInfo')
  }

  function takeChanged(changed: Partial<Car>) {
    const isChanged = (field: keyof Car) => field in changed && !sameCode(changed[field], car[field])
    // The price would be that of the car before.
    if (isChanged('moldName') || isChanged('carVin')) models.isChosen = false
    // The policies of the car before don't insure it: it can't wait for their end.
    if (isOtherCar(car, changed)) for (const part of [compulsory, commercial]) turn(part, part.isOn)
    const { carInfo, carPersonInfo } = withLicence(quote, changed)
    quote.carPersonInfo = carPersonInfo
    Object.assign(car, carInfo)
    complete()
    const { carInsuredRelation } = changed
    if (carInsuredRelation) quote.carPersonInfo.carInsuredRelation = carInsuredRelation
  }

  /** Tells what is missing, and leads to the row with this id where it can be added. */
  function refuse(fault: string, row = '') {
    toast(fault)
    void leadTo(document.getElementById(row))
    return false
  }

  /** Whether all is known of the car itself, which the agent is told otherwise. */
  function isCarKnown() {
    if (!car.cityCode) return refuse('请选择城市')
    const fault = licenceFault(car, rules.licence)
    if (fault) return refuse(fault, changeRow)
    if (!models.isChosen) return refuse('请选择报价车型')
    return car.chgOwnerFlag !== 'Y' || Boolean(car.transferDate) || refuse('请选择过户时间')
  }

  /** The same of its size. */
  function isSizeKnown() {
    const fault = capacityFault(car)
    return !fault || refuse(fault, changeRow)
  }

  /** The parts as the quote keeps them. */
  const wanted = () => ({
    mtplStatus: compulsory.isOn ? 1 : 0,
    motorStatus: commercial.isOn ? 1 : 0,
    startTimeMtpl: compulsory.start,
    startTimeMotor: commercial.start,
  })

  const moveOn = overnight()
  function passNight() {
    const covers = wanted()
    const told = moveOn(covers)
    compulsory.start = covers.startTimeMtpl
    commercial.start = covers.startTimeMotor
    return told
  }

  /** What is wrong with the parts. `motorFrom` is the moment after which the commercial one may begin. */
  function partsFault(motorFrom?: string) {
    if (!compulsory.isOn && !commercial.isOn) return '请选择投保险种'
    return passNight() ?? startFault(wanted(), undefined, motorFrom)
  }

  keepPersons(page, (entered) => void (quote.carPersonInfo = entered))
  page.offer({ knownPersons: () => quote.carPersonInfo })
  page.onReady(() => void (places.areAsked && loadCities()))
  page.onShow(() => {
    const changed = directQuote.changedCar.take()
    if (changed) takeChanged(changed)
    const told = passNight()
    if (told) void page.tell(told)
  })

  return {
    quote,
    isRepeated,
    compulsory,
    commercial,
    turn,
    models,
    places,
    loadCities,
    changeOwner,
    pickTransfer,
    changeRow,
    changeCar,
    isCarKnown,
    isSizeKnown,
    partsFault,
    wanted,
  }
}
