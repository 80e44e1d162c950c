import { sumMoney } from '../money'
import type { QuoteForm } from './quoteForm'
import type { ChosenInsurer } from './quotes'

/** What an insurer sells together with a car's insurance. */
export interface NonCarCatalogue {
  productTypes?: ProductType[]
  /** Why there is nothing. */
  message?: string
}

export interface ProductType {
  productTypeName: string
  products?: NonCarProduct[]
}

interface NonCarProduct {
  productName: string
  productPlans?: NonCarPlan[]
}

export interface NonCarPlan {
  planCode: string
  planName: string
  /** The price of one copy. */
  unitAmount: number
  maxQuantity: number
  /** The copies that are bought. */
  insuredNum: number
}

const plansOf = (types: ProductType[]) =>
  types.flatMap(({ products = [] }) => products.flatMap(({ productPlans = [] }) => productPlans))

export const boughtPlans = (types: ProductType[]) => plansOf(types).filter(({ insuredNum }) => insuredNum > 0)

export const priceOfPlans = (plans: NonCarPlan[]) =>
  sumMoney(plans.map(({ unitAmount, insuredNum }) => unitAmount * insuredNum))

/** Buys of a new catalogue what was bought before, as far as it is on offer still. */
export function buyAgain(types: ProductType[], earlier: NonCarPlan[] = []) {
  for (const plan of plansOf(types))
    plan.insuredNum = earlier.find(({ planCode }) => planCode === plan.planCode)?.insuredNum ?? 0
  return types
}

/** What the catalogue depends on. The service expects the model's name where it says code. */
export function catalogueQuery({ carInfo, ownerInfo }: QuoteForm, insurer: ChosenInsurer, rpaCode = '') {
  const car = insurer.carInfo ?? carInfo
  return {
    supplierId: insurer.companyCode,
    configId: insurer.defaultAccountInfo.apiConfigId,
    ownerShipAttribute: car.ownershipAttribute,
    usageAttribute: car.usageAttribute,
    seats: car.seats,
    cityCode: insurer.cityCode,
    vehicleTonnages: car.vehicleTonnages,
    vehicleClassCode: car.vehicleClassCode,
    vehicleStyleCode: car.vehicleStyleCode,
    energyType: car.energyType,
    ownerName: ownerInfo.name,
    certificateNo: ownerInfo.idCard,
    licenseNo: car.licenseNo,
    frameNo: car.frameNo,
    firstRegisterDate: car.firstRegisterDate,
    engineNo: car.engineNo,
    plateType: car.plateTypeCode,
    autoModelCode: car.autoModelName,
    isTrans: car.isTrans,
    transDate: car.transDate,
    certificateType: ownerInfo.idType,
    rpaCode,
  }
}
