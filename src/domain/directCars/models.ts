import { sameCode, type Code } from '../codes'
import type { Amount } from '../money'
import { found, newEnergyPlate } from './codes'
import type { Car, CarModel, DirectQuote } from './quote'

/** What is asked of the car service: by an address, by JSON, or by a form. */
export interface CarRequest {
  method: 'get' | 'post' | 'form'
  path: string
  values?: Record<string, unknown>
}

/** How an insurer's own model of a car is found. */
export interface ModelSearch {
  /** What the car has to have for it, in this order, with what is said where it is missing. */
  needs: [field: keyof Car, hint: string][]
  /** Pages count from 1; only an insurer with `isLast` has more than one. */
  request: (quote: DirectQuote, page: number) => CarRequest
  /** The models in the reply's `data`. */
  models: (data: never) => CarModel[]
  isLast?: (data: never, page: number) => boolean
  /** What the car takes over from the model. */
  taken: (model: CarModel) => Partial<Car>
}

export const byBrand: ModelSearch['needs'][number] = ['moldName', '请输入品牌名称']

/** What insurers take over from a model, as a rule. */
export const takenFrom = ({ purchasePrice, displacement, exhaustScale, modelCode }: CarModel): Partial<Car> => ({
  purchasePrice,
  vehicleExhaust: displacement || exhaustScale || '0',
  vehicleNo: modelCode,
})

export const modelName = ({ series, moldName, brandName, configModel, vehicleName }: CarModel) =>
  series || moldName || brandName || configModel || vehicleName || ''

/** What tells models of the same name apart. Displacement is told in litres, or as the insurer has it. */
export const modelPrice = (price: Amount, displacement: Amount) =>
  `新车购置价：${price ?? ''}元\u00a0|\u00a0${displacement || 0}排量`

export const priceOfModel = (model: CarModel) =>
  modelPrice(
    model.purchasePrice ?? model.vehiclePrice,
    model.displacement || model.exhaustScale || model.vehicleExhaust,
  )

/** What is wrong with a displacement that was typed. Cars without an engine have none. */
export function displacementFault({ vehicleExhaust, licenseColor }: Partial<Car>) {
  const displacement = Number(vehicleExhaust ?? 0)
  if (Number.isNaN(displacement)) return '车排量只能输入数字'
  const isPossible = displacement > 0 || (displacement === 0 && sameCode(licenseColor, newEnergyPlate))
  if (!isPossible) return '车排量不能小于等于0'
}

/** The search of the car service itself. */
export const usualSearch: ModelSearch = {
  needs: [
    ['cityCode', '请选择城市'],
    ['vehicleType', '请选择车辆种类'],
    ['userNature', '请选择使用性质'],
  ],
  request({ fromId, carInfo }) {
    const { licenseNo, moldName, cityCode, carVin, engineNo, registerDate, chgOwnerFlag } = carInfo
    const car = { licenseNo, moldName, cityCode, carVin, engineNo, registerDate, chgOwnerFlag }
    return { method: 'post', path: '/quote/getNewVehicleInfo', values: { fromId, carInfo: car } }
  },
  models: ({ list }: { list?: CarModel[] } = {}) => list ?? [],
  taken: takenFrom,
}

/** The same search as the older cover page reads it. */
export const olderSearch: ModelSearch = {
  ...usualSearch,
  models: ({ businessStatus, carInfoList }: { businessStatus?: Code; carInfoList?: CarModel[] } = {}) =>
    sameCode(businessStatus, found.policy) ? (carInfoList ?? []) : [],
  taken: ({ purchasePrice, vehicleExhaust, vehicleNo, series }) => ({
    purchasePrice,
    vehicleExhaust,
    vehicleNo,
    series,
  }),
}

/** By the car's identification number, which some insurers want. */
export const searchByNumber: ModelSearch = {
  needs: [byBrand, ['carVin', '请输入车辆识别代号']],
  request: ({ carInfo: { moldName: brandName, carVin: vin } }) => ({
    method: 'get',
    path: '/yzChannel/selectVehicleList',
    values: { brandName, vin },
  }),
  models: (data: CarModel[] | undefined) => data ?? [],
  taken: takenFrom,
}
