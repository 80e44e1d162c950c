import { takeModel, type CarModel } from './carModel'
import { kindsFor } from './covers'
import type { Vehicle } from './quoteForm'
import type { ChosenInsurer, ServiceCover } from './quotes'
import type { CoverKind, DictionaryRow, InsurerConfig } from './settings'

/** What insurers want to know besides the quote. Most cars needn't be inspected. */
const usualExtraData = () => ({
  accommodationFlag: '',
  accommodationReason: '',
  carCheckAddress: '',
  carCheckDate: '',
  carCheckRecord: '',
  carCheckStatus: '2',
  carCheckStatusLabel: '免验车',
  carChecker: '',
  carCondition: '',
  isOfferLocalUseProof: '',
  lowPrice: 'H',
  lowPriceLabel: '中介价一',
  monopolyFlag: '',
  noCheckOtherReason: '',
  noCheckReason: '1',
  noCheckReasonLabel: '按期续保',
  offerLastPolicyFlag: '',
  projectCode: '',
  repairCode: '',
  repairName: '',
  saleCode: '',
  selfPricingCoef: '',
  underwritingRate: '',
  wantDis: '',
})

const servicesFor = (car: Vehicle, kinds: CoverKind[]): ServiceCover[] =>
  kindsFor(car, 3, kinds).map((kind) => ({ ...kind }))

/** An insurer that could quote for the car. */
export const choiceOf = (config: InsurerConfig, car: Vehicle, kinds: CoverKind[]): ChosenInsurer => ({
  ...config,
  accountInfoList: config.accountInfoList ?? [config.defaultAccountInfo],
  checked: false,
  autoModelName: '',
  serviceRiskList: servicesFor(car, kinds),
  extInfo: usualExtraData(),
})

/** Lets one insurer quote for another model. Its services are those of the new one, to be chosen anew. */
export function pickModel(
  insurer: ChosenInsurer,
  car: Vehicle,
  model: CarModel,
  { covers, dictionary }: { covers: CoverKind[]; dictionary: DictionaryRow[] },
) {
  const carInfo = { ...car }
  takeModel(carInfo, model, dictionary)
  Object.assign(insurer, { carInfo, autoModelName: model.brandName, serviceRiskList: servicesFor(carInfo, covers) })
}
