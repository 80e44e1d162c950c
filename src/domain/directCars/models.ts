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
  models: ({ list }: { list?: CarModel[] }) => list ?? [],
  taken: takenFrom,
}
