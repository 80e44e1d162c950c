import { sameCode, type Code } from '../codes'
import { isVehicleNumber } from '../customers/vehicle'
import { isRightIdNumber } from '../idNumber'
import { beijing, newEnergyPlate } from './codes'
import type { Car } from './quote'

/* What is asked of a car's licence, by insurer and city. Form, checks and record all read it here. */

type Field = keyof Car

/** What an insurer wants to know besides what all do. */
export interface LicenceNeeds {
  asks?: Field[]
  /** Asked in Beijing only. */
  asksInBeijing?: Field[]
  /** Which of these, and of the usual ones, have to be told. */
  requires?: Field[]
  /** The dictionaries of coded fields, where they aren't the usual ones. */
  dictionaries?: Partial<Record<Field, string>>
}

const usual: Field[] = [
  ...(['ownerName', 'licenseNo', 'moldName', 'carVin', 'engineNo', 'registerDate'] as const),
  ...(['seatCount', 'tonCount', 'carLotEquQuality', 'vehicleType', 'userNature', 'licenseColor'] as const),
]

/** What the licence page shows, and so what it saves. */
export const licenceFields = ({ asks = [], asksInBeijing = [] }: LicenceNeeds, cityCode: Code): Field[] => [
  ...new Set([
    ...usual,
    ...asks,
    ...(sameCode(cityCode, beijing) ? (['runMiles', 'fuelType', ...asksInBeijing] as const) : []),
  ]),
]

/** The shown fields of a car. What it doesn't have is empty. */
export const licenceOf = (car: Partial<Car>, needs: LicenceNeeds, cityCode: Code): Partial<Car> =>
  Object.fromEntries(licenceFields(needs, cityCode).map((field) => [field, car[field] ?? '']))

/**
 * In place of the codes that contradict a car's plate. New-energy cars alone have plates of eight signs, whose colours
 * and kinds have codes that begin with 5. Of the others' codes one is to be chosen.
 */
export function codesOfPlate(car: Partial<Car>): Partial<Car> {
  const { licenseNo = '' } = car
  if (!isVehicleNumber(licenseNo)) return {}
  const isNewEnergy = licenseNo.length === 8
  const wrong = (['licenseColor', 'licenseType'] as const).filter(
    (field) => field in car && String(car[field] ?? '').startsWith('5') !== isNewEnergy,
  )
  return Object.fromEntries(wrong.map((field) => [field, isNewEnergy ? newEnergyPlate : '']))
}

/** In the order in which they are looked at, as refusals call them. */
const requirable: [Field, caption: string][] = [
  ['licenseNo', '车牌号码'],
  ['registerDate', '注册日期'],
  ['carVin', '车辆识别代号'],
  ['engineNo', '发动机号'],
  ['moldName', '品牌型号'],
  ['ownerName', '车主姓名'],
  ['ownerIdCard', '车主身份证号'],
  ['certificateNo', '来历凭证编号'],
  ['carProofDate', '来历凭证所载日期'],
  ['carLotEquQuality', '整备质量(千克)'],
]

const alwaysRequired = usual.slice(0, usual.indexOf('seatCount'))

export const isRequiredOf = (needs: LicenceNeeds, field: Field) =>
  alwaysRequired.includes(field) || Boolean(needs.requires?.includes(field))

/** What keeps a car from being saved or quoted: something missing, or hidden by the service behind a "*". */
export function licenceFault(car: Partial<Car>, needs: LicenceNeeds, cityCode: Code = car.cityCode) {
  const asked = licenceFields(needs, cityCode)
  for (const [field, caption] of requirable) {
    if (!asked.includes(field) || !isRequiredOf(needs, field)) continue
    const text = String(car[field] ?? '')
    if (!text) return `请完善车辆信息中：${caption}`
    if (text.includes('*')) return `请检查车辆信息中：${caption}`
  }
}

const counts: [Field, caption: string][] = [
  ['seatCount', '核定载客量'],
  ['tonCount', '核定载质量'],
  ['carLotEquQuality', '整备质量'],
  ['runMiles', '平均行驶里程'],
]

/** The credit code of a company or an office has no birthday where persons' numbers have one. */
const creditCode = /^(?!.{6}(19|20)\d\d(0[1-9]|1[0-2]))[\dA-Z]{2}\d{6}[\dA-Z]{10}$/

const isOwnerNumber = (number = '') => isRightIdNumber(number) || creditCode.test(number)

/** What keeps the licence page from saving. */
export function savingFault(car: Partial<Car>, needs: LicenceNeeds, cityCode: Code) {
  const fault = licenceFault(car, needs, cityCode)
  if (fault) return fault
  const asked = licenceFields(needs, cityCode)
  if (asked.includes('ownerIdCard') && !isOwnerNumber(car.ownerIdCard)) return '请检查车辆信息中：车主身份证号'
  for (const [field, caption] of counts) {
    const text = asked.includes(field) ? String(car[field] ?? '') : ''
    if (!/^\d*$/.test(text)) return `车辆信息中：${caption}只能输入整数`
    if (field === 'seatCount' && text === '0') return `车辆信息中：${caption}不能输入0`
  }
}

/** What an insurer has to know of the car's size: of passenger cars ("A01") the seats only. */
export function capacityFault(car: Partial<Car>) {
  const missing = counts.slice(0, sameCode(car.vehicleType, 'A01') ? 1 : 3).find(([field]) => !Number(car[field] ?? 0))
  if (missing) return `请完善车辆信息中：${missing[1]}`
}
