import { sameCode, type Code } from '../codes'
import { isNewEnergy, type Vehicle } from './quoteForm'
import { labelIn, type DictionaryRow } from './settings'

/** What the model search is asked for. */
export interface ModelQuery {
  /** Brand and model, or a part of it. */
  brand: string
  vehicleFrameNo: string
  engineNo: string
  licenseNo: string
  firstRegisterDate: string
  /** The sales account through which one insurer's models are found. */
  configId?: Code
}

/** A car model as the platform knows it. */
export interface CarModel {
  brandName: string
  typeCode: string
  carPrice: Code
  purchasePriceTax: Code
  maketDate: string
  exhaustCapability: Code
  seats: Code
  fullWeight: Code
  vehicleTonnages: Code
  power: Code
  energyType: Code
  energyFlag: Code
  /** 0 domestic, 1 of a joint venture, 2 imported. */
  importFlag: Code
  parentVehName: string
  standardName: string
}

/** What a new-energy car has. */
export const greenPlate = {
  plateTypeCode: 52,
  plateTypeCodeLabel: '小型新能源汽车',
  licenseColorCode: 'd',
  licenseColorCodeLabel: '渐变绿',
}

/** Makes the car one of that model. A new-energy car gets its own kind of plate; what another one has stays. */
export function takeModel(car: Vehicle, model: CarModel, dictionary: DictionaryRow[]) {
  const { purchasePriceTax, exhaustCapability, power, seats, energyType, carPrice, maketDate } = model
  Object.assign(car, { purchasePriceTax, exhaustCapability, power, seats, energyType, carPrice, maketDate })
  car.autoModelName = car.defaultModelName = car.drivingLicenseModel = model.brandName
  car.defaultModelCode = model.typeCode
  car.wholeWeight = model.fullWeight
  car.vehicleTonnages = sameCode(model.vehicleTonnages || 0, 0) ? '0' : model.vehicleTonnages
  car.energyTypeLabel = labelIn(dictionary, 8, energyType) || car.energyTypeLabel
  if (isNewEnergy(car)) Object.assign(car, greenPlate)
}
