import { sameCode } from '../codes'
import { isOther, sameDates } from '../identity'
import { greenPlate } from './carModel'
import { hasContact } from './parties'
import {
  contactFields,
  emptyParty,
  emptyQuoteForm,
  isNewEnergy,
  newCarPlate,
  type CoverItem,
  type Owner,
  type Party,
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

const partyMarks: (keyof Owner)[] = ['idCard', 'name']
export const isOtherParty = (known: Partial<Owner>, told: Partial<Owner>) => isOther(known, told, partyMarks)

/**
 * Of a model that was typed or photographed: the code, the price and the green plate of the one before aren't its own, it
 * has to be found.
 */
export const unknownModel = ({ plateTypeCode }: Vehicle) => ({
  defaultModelCode: '',
  carPrice: '',
  ...(sameCode(plateTypeCode, greenPlate.plateTypeCode) && { plateTypeCode: '', licenseColorCode: '' }),
})

/** Takes over what was read of a car. */
export function takeCar(form: QuoteForm, read: Partial<Vehicle>, kinds?: CoverKind[]) {
  const before = form.carInfo
  const { frameNo, autoModelName } = { ...before, ...read }
  const isSame = frameNo === before.frameNo && autoModelName === before.autoModelName
  const known = isOtherCar(before, read)
    ? emptyQuoteForm().carInfo
    : { ...before, ...(!isSame && unknownModel(before)) }
  form.carInfo = { ...known, ...read }
  dropUntrue(form, before, kinds)
}

/** Takes away what was told for the car as it was `before`: the tax of its energy, the worth of its model. */
export function dropUntrue(form: QuoteForm, before: Vehicle, kinds: CoverKind[] = []) {
  const { carInfo, ciBeginDate, biBeginDate } = form
  const isAnother = isOtherCar(before, carInfo)
  if (isAnother || isNewEnergy(carInfo) !== isNewEnergy(before)) form.carTaxInfo = undefined
  if (isAnother || modelOf(carInfo) !== modelOf(before)) {
    const worths = kinds.flatMap(worthsOf)
    const isWorth = ({ coverageCode }: CoverItem) => worths.some((code) => sameCode(code, coverageCode))
    // Without an amount the insurers say themselves what the car is worth.
    form.coverageList = form.coverageList?.map((item) => (isWorth(item) ? { coverageCode: item.coverageCode } : item))
  }
  if (!isAnother) return
  // The policies of the other car end on other days.
  form.ciBeginDate = ciBeginDate && startText(false)
  form.biBeginDate = biBeginDate && startText(false)
  form.ciDateAtOnce = form.biDateAtOnce = false
}

const modelOf = ({ defaultModelCode, autoModelName }: Vehicle) => `${defaultModelCode} ${autoModelName}`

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

/**
 * Takes away what was told of the `known` car and persons where others were typed over them. From then on these are the
 * known ones.
 */
export function forgetOthers(form: QuoteForm, known: QuoteForm, kinds?: CoverKind[]) {
  const empty = emptyQuoteForm()
  if (isOtherCar(known.carInfo, form.carInfo)) {
    dropUntrue(form, known.carInfo, kinds)
    const dates = sameDates(known.carInfo, form.carInfo)
    const others = ['defaultModelCode', 'carPrice', 'tempLicenseNo', ...dates]
    form.carInfo = shownOf(form.carInfo, empty.carInfo, others)
    known.carInfo = { ...form.carInfo }
  }
  for (const part of ['ownerInfo', 'applicantInfo', 'insuredInfo'] as const) {
    const [before, party] = [known[part], form[part]]
    if (!isOtherParty(before, party)) {
      // Whoever was typed is known from now on, unless they are half typed over another one.
      const isWhole = partyMarks.every((mark) => !before[mark] || before[mark] === party[mark])
      if (isWhole) Object.assign(known, { [part]: { ...party } })
      continue
    }
    const hidden = hasContact(party) ? [] : contactFields
    const shown = shownOf(party, empty[part], ['email', ...sameDates(before, party), ...hidden])
    for (const record of [form, known]) Object.assign(record, { [part]: { ...shown } })
  }
}

/** Who is the same as somebody keeps nothing of another person, such as the one who has sold the car. */
export function uniteSame(form: QuoteForm) {
  const { ownerInfo, sameToCarOwner, sameToApplicant } = form
  const ownOf = (party: Party, whom: Owner) => (isOther(whom, party, ['idCard'], ['name']) ? emptyParty() : party)
  if (sameToCarOwner) form.applicantInfo = { ...ownOf(form.applicantInfo, ownerInfo), name: ownerInfo.name }
  if (sameToApplicant) form.insuredInfo = ownOf(form.insuredInfo, sameToCarOwner ? ownerInfo : form.applicantInfo)
}
