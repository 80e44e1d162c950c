import { sameCode, type Code } from '../codes'
import { withNulls } from '../json'
import type { CoverItem, QuoteForm, Vehicle } from './quoteForm'
import { startText } from './starts'
import type { ChosenInsurer, ChosenPackage, ServiceCover } from './quotes'

/** What a repeated request has that the first one hadn't. */
export interface Repeat {
  /** Typed for all insurers at once. */
  wishes?: { selfPricingCoef: string; wantDis: string }
  /** The code that the platform wanted. */
  rpaCode?: string
}

/** What doesn't follow from the model. It may have been corrected since one was picked for the insurer alone. */
const identityOf = ({ licenseNo, frameNo, engineNo, firstRegisterDate, issueDate, ...car }: Vehicle) => {
  const { ownershipAttribute, ownershipAttributeLabel, isTrans, isTransLabel, transDate } = car
  return {
    ...{ licenseNo, frameNo, engineNo, issueDate, firstRegisterDate, firstRegisterDateStr: firstRegisterDate },
    ...{ ownershipAttribute, ownershipAttributeLabel, isTrans, isTransLabel, transDate },
  }
}

/** What an insurer is asked: the whole form, with what is asked of this insurer alone. */
export const quoteRequest = (form: QuoteForm, insurer: ChosenInsurer, { wishes, rpaCode }: Repeat = {}) =>
  withNulls({
    ...form,
    // An hour may have passed since the covers were chosen.
    ...(form.ciDateAtOnce && { ciBeginDate: startText(true) }),
    ...(form.biDateAtOnce && { biBeginDate: startText(true) }),
    carInfo: { ...(insurer.carInfo ?? form.carInfo), ...identityOf(form.carInfo) },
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
