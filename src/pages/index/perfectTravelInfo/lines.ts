import type { LicenceNeeds } from '@/domain/directCars/licence'
import { isRequiredOf, licenceFields } from '@/domain/directCars/licence'
import type { Car } from '@/domain/directCars/quote'
import { nameOfCode, type Code, type NamedCode } from '@/domain/codes'
import { textLine, type Line } from '@/components/rows/line'
import { todayText } from '@/domain/date'

/** What is chosen from each list of codes. */
export type CarCodes = Partial<Record<keyof Car, readonly NamedCode[]>>

const typed: Line<Partial<Car>>[] = [
  textLine('车主名称', 'ownerName'),
  textLine('车主身份证号', 'ownerIdCard', { capitals: true }),
  { title: '车牌号码', field: 'licenseNo', hint: '请输入车牌号', capitals: true },
  textLine('品牌型号', 'moldName'),
  textLine('车辆识别代号', 'carVin', { capitals: true }),
  textLine('发动机号', 'engineNo', { capitals: true }),
  {
    title: '注册日期',
    field: 'registerDate',
    hint: '请选择注册日期',
    kind: 'day',
    days: () => ({ latest: todayText() }),
  },
  textLine('核定载客量', 'seatCount', { keyboard: 'numeric' }),
  { title: '核定载质量(千克)', field: 'tonCount', hint: '请输入核定载质量', keyboard: 'numeric' },
  { title: '整备质量(千克)', field: 'carLotEquQuality', hint: '请输入整备质量', keyboard: 'numeric' },
  { title: '平均行驶里程(千米)', field: 'runMiles', hint: '请输平均行驶里程', keyboard: 'numeric' },
  { title: '来历凭证编号', field: 'certificateNo', hint: '请输来历凭证编号', keyboard: 'numeric' },
  {
    title: '来历凭证所载日期',
    field: 'carProofDate',
    hint: '请选择来历凭证所载日期',
    kind: 'day',
    days: () => ({ latest: todayText() }),
  },
]

/** What the licence itself tells. */
export const typedFields = typed.map(({ field }) => field)

export const codedTitles: [field: keyof Car, title: string][] = [
  ['certificateType', '来历凭证种类'],
  ['vehicleType', '车辆种类'],
  ['userNature', '使用性质'],
  ['licenseColor', '号牌底色'],
  ['fuelType', '燃料种类'],
  ['carInsuredRelation', '被保人与车辆关系'],
  ['licenseType', '号牌种类'],
]

/** The lines of the form, as an insurer wants them in a city. */
export function licenceLines(needs: LicenceNeeds, cityCode: Code, codes: () => CarCodes): Line<Partial<Car>>[] {
  const asked = licenceFields(needs, cityCode)
  const coded = codedTitles.map(([field, title]): Line<Partial<Car>> => {
    const options = () => codes()[field] ?? []
    return {
      title,
      field,
      kind: 'choice',
      options,
      shown: (car) => nameOfCode(options(), car[field]),
      choose: (car, position) => void Object.assign(car, { [field]: options()[position].code }),
    }
  })
  return [...typed.map((line) => ({ ...line, required: isRequiredOf(needs, line.field) })), ...coded].filter(
    ({ field }) => asked.includes(field),
  )
}
