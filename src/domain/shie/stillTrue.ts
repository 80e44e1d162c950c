import { isOther } from '../cars/identity'
import { sameCode } from '../codes'
import { hasContact } from './parties'
import {
  contactFields,
  emptyQuoteForm,
  isNewEnergy,
  newCarPlate,
  type CoverItem,
  type Owner,
  type QuoteForm,
  type Vehicle,
} from './quoteForm'
import type { CoverKind } from './settings'
import { startText } from './starts'

/*
 * What stays true of a quote when it is told of another car, model or person than before: nothing that was told of the one
 * before. Whoever takes over such data asks here.
 */

function isOtherCar(known: Partial<Vehicle>, told: Partial<Vehicle>) {
  const withPlate = (car: Partial<Vehicle>) => (car.licenseNo === newCarPlate ? { ...car, licenseNo: '' } : car)
  return isOther(withPlate(known), withPlate(told), ['frameNo', 'engineNo'], ['licenseNo'])
}

export const isOtherParty = (known: Partial<Owner>, told: Partial<Owner>) => isOther(known, told, ['idCard', 'name'])

/** Of a model that was typed or photographed: the code and the price of the one before aren't its own, it has to be found. */
export const unknownModel = { defaultModelCode: '', carPrice: '' }

/** The car with what was read of one. */
export function carWith(car: Vehicle, read: Partial<Vehicle>): Vehicle {
  if (isOtherCar(car, read)) return { ...emptyQuoteForm().carInfo, ...read }
  const { frameNo = car.frameNo, autoModelName = car.autoModelName } = read
  const isSame = frameNo === car.frameNo && autoModelName === car.autoModelName
  return { ...car, ...read, ...(!isSame && unknownModel) }
}

/** What was told for the car as it was `before` and holds for this one, too: the tax of its energy, the worth of its model. */
export function stillTrue(form: QuoteForm, before: Vehicle, kinds: CoverKind[] = []): Partial<QuoteForm> {
  const { carInfo, carTaxInfo, coverageList, ciBeginDate, biBeginDate } = form
  const isAnother = isOtherCar(before, carInfo)
  const modelOf = ({ defaultModelCode, autoModelName }: Vehicle) => `${defaultModelCode} ${autoModelName}`
  const worths = !isAnother && modelOf(carInfo) === modelOf(before) ? [] : kinds.flatMap(worthsOf)
  const isWorth = ({ coverageCode }: CoverItem) => worths.some((code) => sameCode(code, coverageCode))
  return {
    carTaxInfo: !isAnother && isNewEnergy(carInfo) === isNewEnergy(before) ? carTaxInfo : undefined,
    // Without an amount the insurers say themselves what the car is worth.
    coverageList: coverageList?.map((item) => (isWorth(item) ? { coverageCode: item.coverageCode } : item)),
    // The policies of the other car end on other days.
    ...(isAnother && { ciBeginDate: ciBeginDate && startText(false), biBeginDate: biBeginDate && startText(false) }),
  }
}

/** The covers whose amount is typed, as what the car is worth: add-ons may repeat that of their main cover. */
const worthsOf = ({ riskCode, showInput, itemList, childRiskInfoList = [] }: CoverKind) =>
  showInput && !itemList?.length
    ? [riskCode, ...childRiskInfoList.filter(({ sameToMain }) => sameToMain).map((addOn) => addOn.riskCode)]
    : []

/** What the form that a quote begins with shows of a record, without what is `left` there from another one. */
const shownOf = <T extends object>(record: object, empty: T, left: string[]): T => ({
  ...empty,
  ...Object.fromEntries(Object.entries(record).filter(([field]) => field in empty && !left.includes(field))),
})

/** Takes away what was told of the `known` car and persons where others were typed over them. */
export function forgetOthers(form: QuoteForm, known: QuoteForm, kinds?: CoverKind[]) {
  const empty = emptyQuoteForm()
  if (isOtherCar(known.carInfo, form.carInfo)) {
    Object.assign(form, stillTrue(form, known.carInfo, kinds))
    form.carInfo = shownOf(form.carInfo, empty.carInfo, [...Object.keys(unknownModel), 'tempLicenseNo'])
  }
  for (const part of ['ownerInfo', 'applicantInfo', 'insuredInfo'] as const) {
    const [before, party] = [known[part], form[part]]
    if (!isOtherParty(before, party)) continue
    // Nobody has to tell the dates, so they may be as they were.
    const dates = (['idCardStartDate', 'idCardEndDate'] as const).filter((field) => party[field] === before[field])
    const hidden = hasContact(party) ? [] : contactFields
    Object.assign(form, { [part]: shownOf(party, empty[part], ['email', ...dates, ...hidden]) })
  }
}
