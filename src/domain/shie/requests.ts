import { sameCode, type Code } from '../codes'
import { withNulls } from '../json'
import { keptTax, usualTax } from './carTax'
import type { CoverItem, QuoteForm, Vehicle } from './quoteForm'
import type { ChosenInsurer, ChosenPackage, ServiceCover } from './quotes'
import { startText } from './starts'

/** What a repeated request has that the first one hadn't. */
export interface Repeat {
  /** Typed for all insurers at once. */
  wishes?: { selfPricingCoef: string; wantDis: string }
  /** The code that the platform wanted. */
  rpaCode?: string
}

/** What doesn't follow from a car's model. */
const ownData = [
  ...(['licenseNo', 'frameNo', 'engineNo', 'issueDate', 'firstRegisterDate', 'firstRegisterDateStr'] as const),
  ...(['ownershipAttribute', 'ownershipAttributeLabel', 'isTrans', 'isTransLabel', 'transDate'] as const),
  ...(['usageAttribute', 'usageAttributeLabel', 'vehicleClassCode', 'vehicleClassCodeLabel'] as const),
  ...(['vehicleStyleCode', 'vehicleStyleCodeLabel'] as const),
]

/** The car and its tax, as the model has them that was picked for the insurer alone. The car's own data may be newer. */
function ofOwnModel(form: QuoteForm, picked: Vehicle) {
  const car = { ...picked, ...Object.fromEntries(ownData.map((field) => [field, form.carInfo[field]])) }
  return { carInfo: car, carTaxInfo: keptTax({ ...form, carInfo: car }, form.carInfo) ?? usualTax(car) }
}

/** What an insurer is asked: the whole form, with what is asked of this insurer alone. */
export const quoteRequest = (form: QuoteForm, insurer: ChosenInsurer, { wishes, rpaCode }: Repeat = {}) =>
  withNulls({
    ...form,
    // An hour may have passed since the covers were chosen.
    ...(form.ciDateAtOnce && { ciBeginDate: startText(true) }),
    ...(form.biDateAtOnce && { biBeginDate: startText(true) }),
    ...(insurer.carInfo && ofOwnModel(form, insurer.carInfo)),
    coverageList: [...(form.coverageList ?? []), ...insurer.serviceRiskList.flatMap(servicesOf)],
    extInfo: { ...insurer.extInfo, ...wishes },
    configId: insurer.defaultAccountInfo.apiConfigId,
    ...(insurer.selectedNoCarPlanList && { insProductPlans: insurer.selectedNoCarPlanList }),
    ...(rpaCode && { rpaCode }),
  })

/** A package says itself what it covers. */
export function packageRequest(form: QuoteForm, { comboId, cityCode }: ChosenPackage, { rpaCode }: Repeat = {}) {
  const { applicantInfo, carInfo, insuredInfo, ownerInfo, sameToApplicant, sameToCarOwner } = form
  const persons = { applicantInfo, insuredInfo, ownerInfo, sameToApplicant, sameToCarOwner }
  return withNulls({ comboId, carInfo, ...persons, cityCode, ...(rpaCode && { rpaCode }) })
}

/** How often a service is wanted: as chosen from its list, and as typed. */
function servicesOf({ riskCode, itemList, selectItem, inputValue }: ServiceCover) {
  const wanted: Code[] = [itemList?.length ? selectItem?.value : '', inputValue]
  return wanted
    .filter((times) => times && !sameCode(times, 0))
    .map((serviceNum): CoverItem & { serviceNum: Code } => ({ coverageCode: riskCode, serviceNum }))
}
