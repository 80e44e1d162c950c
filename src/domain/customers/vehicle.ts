import { chosenCode, nameOfCode, namedCodes, noOrYes, type Code } from '../codes'
import { fact, type Fact } from '../facts/fact'
import { dayOf, textOf } from './member'

/** What is asked of a customer's car. Days are "yyyy-mm-dd". */
export interface VehicleForm {
  plateNo: string
  vin: string
  modelName: string
  engineNo: string
  seatCount: string
  registerDate: string
  vehicleType: string
  transferIf: string
  transferDate: string
  expireDate: string
}

/** A car as the service keeps it, with a time behind the days. */
export type Vehicle = { id: string } & Partial<Record<keyof VehicleForm, Code>>

export const seatCounts = [2, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15].map((count) => {
  return { code: String(count), name: String(count) }
})
export const vehicleTypes = namedCodes('1 小型汽车 | 2 中型汽车')

const codes: Partial<Record<keyof VehicleForm, typeof seatCounts>> = {
  seatCount: seatCounts,
  vehicleType: vehicleTypes,
  transferIf: noOrYes,
}
export const vehicleDays = ['registerDate', 'transferDate', 'expireDate'] as const
const isDay = (field: string) => vehicleDays.some((day) => day === field)

/** In the order of the form. */
const captions: Record<keyof VehicleForm, string> = {
  plateNo: '车牌号',
  vin: '车辆识别号',
  modelName: '品牌型号',
  engineNo: '发动机号',
  seatCount: '车座',
  registerDate: '注册日期',
  vehicleType: '车辆类型',
  transferIf: '是否过户',
  transferDate: '过户日期',
  expireDate: '到期日期',
}
const fields = Object.keys(captions) as (keyof VehicleForm)[]

/** The form begins with what is known of the car; a code that it doesn't offer counts as the first one. */
export function vehicleForm(vehicle: Partial<Vehicle> = {}): VehicleForm {
  const answers = fields.map((field) => {
    const value = vehicle[field]
    const offered = codes[field]
    if (offered) return [field, chosenCode(offered, value)]
    return [field, isDay(field) ? dayOf(value) : textOf(value)]
  })
  return Object.fromEntries(answers)
}

/** What stands below the plate. When the cover ends is told in the list of renewals, and first there. */
export function vehicleFacts(vehicle: Vehicle, withExpiry: boolean): Fact[] {
  const form = vehicleForm(vehicle)
  const others = fields.filter((field) => field !== 'plateNo' && field !== 'expireDate')
  const shown = withExpiry ? (['expireDate', ...others] as const) : others
  return shown.map((field) => fact(captions[field], codes[field] ? nameOfCode(codes[field], form[field]) : form[field]))
}

const province = '[京津沪渝冀豫云辽黑湘皖鲁新苏浙赣鄂桂甘晋蒙陕吉闽贵粤青藏川宁琼使领A-Z]'
const sign = '[A-HJ-NP-Z0-9]'
/** Plates of seven characters, and those of new-energy cars with eight. */
const plate = new RegExp(`^${province}[A-Z](${sign}{4}[A-HJ-NP-Z0-9挂学警港澳]|\\d{5}[DF]|[DF]${sign}\\d{4})$`)
export const isVehicleNumber = (plateNo: string) => plate.test(plateNo)

export const isVin = (vin: string) => /^[A-HJ-NPR-Z0-9]{17}$/.test(vin)

export function vehicleFault({ plateNo, vin, registerDate, expireDate }: VehicleForm) {
  if (!isVehicleNumber(plateNo)) return '车牌号格式不正确'
  if (!isVin(vin)) return '车辆识别号格式不正确'
  if (expireDate <= registerDate) return '注册日期不能大于等于到期日期'
}
