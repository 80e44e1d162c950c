import { sameCode, type Code } from '../codes'
import { newEnergyPlate } from './codes'
import type { Amount } from '../money'
import type { CarPolicy } from './policy'
import type { Car, DirectQuote } from './quote'

/** What the payment has to know of an offer, or of the policy that it has become. */
export interface Payable {
  channelCode: Code
  cityCode: Code
  licenseNo?: string
  /** What the insurer calls the order. */
  orderId?: string
  /** Of the applicant. */
  phone?: string
  premium?: Amount
}

export const payableOffer = ({ carInfo, carPersonInfo, carRiskInfos, channelInfo }: DirectQuote): Payable => ({
  ...channelInfo,
  cityCode: carInfo.cityCode,
  licenseNo: carInfo.licenseNo,
  phone: carPersonInfo.insuredPhone,
  premium: carRiskInfos.sumPremium,
})

export const payablePolicy = ({ policyCar, policyPerson, policyCore, policyRisk }: CarPolicy): Payable => ({
  channelCode: policyCore.channelCode,
  orderId: policyCore.orderId,
  cityCode: policyCar.cityCode,
  licenseNo: policyCar.licenseNo,
  phone: policyPerson.insuredPhone,
  premium: policyRisk.sumPremium,
})

const issuedFields = [
  ...(['licenseNo', 'engineNo', 'carVin', 'moldName'] as const),
  ...(['purchasePrice', 'seatCount', 'vehicleExhaust', 'registerDate'] as const),
]

const numbers: [keyof Car, caption: string][] = [
  ['purchasePrice', '新车购置价'],
  ['seatCount', '座位数'],
  ['vehicleExhaust', '排气量'],
]

/** What keeps a policy from being issued for a car. Only electric ones have no displacement. */
export function issueFault(car: Partial<Car>) {
  const isElectric = sameCode(car.licenseColor, newEnergyPlate)
  const isMissing = (field: keyof Car) => {
    const text = String(car[field] ?? '')
    return !text || (text === '0' && !(isElectric && field === 'vehicleExhaust'))
  }
  if (issuedFields.some(isMissing)) return '请输入完整车辆信息'
  const wrong = numbers.find(([field]) => Number.isNaN(Number(car[field])))
  return wrong && `${wrong[1]}只能是数字`
}
