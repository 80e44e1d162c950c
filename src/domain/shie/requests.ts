import { sameCode, type Code } from '../codes'
import { withNulls } from '../json'
import { usualTax } from './carTax'
import type { CoverItem, QuoteForm, Vehicle } from './quoteForm'
import type { ChosenInsurer, ChosenPackage, ServiceCover } from './quotes'
import type { CoverKind } from './settings'
import { startNow } from './starts'
import { dropUntrue } from './stillTrue'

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

/** The quote for the model that was picked for an insurer alone. Since then the car's own data may have been corrected. */
function forOwnModel(form: QuoteForm, picked: Vehicle, covers: CoverKind[]): QuoteForm {
  const carInfo = { ...picked, ...Object.fromEntries(ownData.map((field) => [field, form.carInfo[field]])) }
  const own = { ...form, carInfo }
  dropUntrue(own, form.carInfo, covers)
  own.carTaxInfo ??= usualTax(carInfo)
  return own
}

/** The plate that gave way to "新车" is shown nowhere, and goes nowhere. */
const shownOf = (car: Vehicle): Vehicle => ({ ...car, tempLicenseNo: '' })

/** What an insurer is asked: the whole form, with what is asked of this insurer alone. */
export function quoteRequest(
  common: QuoteForm,
  insurer: ChosenInsurer,
  covers: CoverKind[],
  { wishes, rpaCode }: Repeat = {},
) {
  const form = insurer.carInfo ? forOwnModel(common, insurer.carInfo, covers) : common
  return withNulls({
    ...form,
    carInfo: shownOf(form.carInfo),
    ciBeginDate: form.ciBeginDate && startNow(form.ciBeginDate, form.ciDateAtOnce),
    biBeginDate: form.biBeginDate && startNow(form.biBeginDate, form.biDateAtOnce),
    coverageList: [...(form.coverageList ?? []), ...insurer.serviceRiskList.flatMap(servicesOf)],
    extInfo: { ...insurer.extInfo, ...wishes },
    configId: insurer.defaultAccountInfo.apiConfigId,
    ...(insurer.selectedNoCarPlanList && { insProductPlans: insurer.selectedNoCarPlanList }),
    ...(rpaCode && { rpaCode }),
  })
}

/** A package says itself what it covers. */
export function packageRequest(form: QuoteForm, { comboId, cityCode }: ChosenPackage, { rpaCode }: Repeat = {}) {
  const { applicantInfo, carInfo, insuredInfo, ownerInfo, sameToApplicant, sameToCarOwner } = form
  const persons = { applicantInfo, insuredInfo, ownerInfo, sameToApplicant, sameToCarOwner }
  return withNulls({ comboId, carInfo: shownOf(carInfo), ...persons, cityCode, ...(rpaCode && { rpaCode }) })
}

/** How often a service is wanted: as chosen from its list, and as typed. */
function servicesOf({ riskCode, itemList, selectItem, inputValue }: ServiceCover) {
  const wanted: Code[] = [itemList?.length ? selectItem?.value : '', inputValue]
  return wanted
    .filter((times) => times && !sameCode(times, 0))
    .map((serviceNum): CoverItem & { serviceNum: Code } => ({ coverageCode: riskCode, serviceNum }))
}
