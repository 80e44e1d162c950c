import { parseList } from '@/domain/json'
import { gatewayPhotos } from '@/domain/directCars/codes'
import { byBrand, type ModelSearch } from '@/domain/directCars/models'
import { isJudged } from '@/domain/directCars/policy'
import type { CarModel } from '@/domain/directCars/quote'
import type { CarChannel } from '.'

interface Found {
  /** JSON text. */
  vehicleList?: string
  maxPageNum?: number
}

const pageSize = 10

/** Its models come page by page, with their displacement in millilitres. */
const models: ModelSearch = {
  needs: [byBrand],
  request: ({ carInfo }, page) => ({
    method: 'form',
    path: '/chengtai/queryCarInfo',
    values: { brandName: carInfo.moldName, page, size: pageSize },
  }),
  models: ({ vehicleList, maxPageNum }: Found = {}) =>
    parseList<CarModel>(maxPageNum ? vehicleList : undefined).map((model) => ({
      ...model,
      displacement: Number(model.vehicleDisplacement ?? 0) / 1000,
    })),
  isLast: ({ maxPageNum = 0 }: Found = {}, page) => page >= maxPageNum,
  taken: ({ vehicleDisplacement, modelCode, vehiclePrice, configModel }) => ({
    vehicleExhaust: vehicleDisplacement,
    vehicleNo: modelCode,
    purchasePrice: vehiclePrice,
    moldName: configModel,
  }),
}

const services = '051064 051079 051080 051081'

/** 诚泰 */
export default {
  licence: {
    asks: ['fuelType', 'carInsuredRelation'],
    dictionaries: { vehicleType: '9002', userNature: '9001' },
  },
  models,
  covers: {
    counts: { '051064': '5 10 15 20', '051079': '1 2 3 4 5 6 7 8 9 10', '051081': '1 2 3 4 5 6 7 8 9 10' },
    children: {
      '051050': `051054 051056 051058 051059 ${services}`,
      '051051': `051061 051083 051071 051062 051063 051072 051073 ${services} 051065 051066 051067 051068`,
      '051052': `051083 051072 ${services} 051067`,
      '051053': `051071 051073 ${services} 051068`,
    },
  },
  asksInspection: true,
  quotePath: '/chengtai/ctqueryQuote',
  persons: {
    asksRelation: true,
    requiresUnitNature: true,
    related: ({ insuredIsOwner }) => (insuredIsOwner ? { relationWithHolder: '0' } : {}),
  },
  hidesCarNote: true,
  // Its documents come first: the page with them has the offer underwritten.
  underwrite: async ({ quoteId = '', carInfo, carPersonInfo, carRiskInfos }) => ({
    kind: 'page',
    route: '/pages/mine/ctCar_upLoadFiles',
    query: {
      quoteId,
      insuredName: carPersonInfo.insuredName ?? '',
      licenseNo: carInfo.licenseNo ?? '',
      insuredPhone: carPersonInfo.insuredPhone ?? '',
      premium: String(carRiskInfos.sumPremium ?? ''),
    },
  }),
  photos: gatewayPhotos,
  policyPhotos: 'none',
  payPolicy: (_, { sendPayPage }) => sendPayPage(),
  policySteps: [
    {
      text: '上传影像',
      isOffered: (policy) => isJudged(policy, '9 2'),
      run: ({ policyCar, policyPerson, policyRisk }, { id, openPhotos }) =>
        openPhotos('/pages/mine/ctCar_upLoadFiles', {
          quoteId: id,
          insuredName: policyPerson.insuredName ?? '',
          licenseNo: policyCar.licenseNo ?? '',
          insuredPhone: policyPerson.insuredPhone ?? '',
          premium: String(policyRisk.sumPremium ?? ''),
        }),
    },
  ],
} satisfies Partial<CarChannel>
