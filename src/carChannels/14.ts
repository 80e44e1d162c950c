import { sameCode, type Code } from '@/domain/codes'
import { gatewayPhotos } from '@/domain/directCars/codes'
import { byBrand, takenFrom, type ModelSearch } from '@/domain/directCars/models'
import type { Car, CarModel, DirectQuote } from '@/domain/directCars/quote'
import { isAt, type CarPolicy, type PolicyDesk, type PolicyStep } from '@/domain/directCars/policy'
import { noVerdict, type Underwriter } from '@/domain/directCars/underwriting'
import type { CarChannel } from '.'

/** Some models tell their mass in tonnes. */
const inKilograms = (mass: CarModel['completeKerbMass']) =>
  mass && Number(mass) < 10 ? Math.round(Number(mass) * 1000) : mass

/** What a model leaves out is as the licence has it. */
const told = (car: Partial<Car>): Partial<Car> =>
  Object.fromEntries(Object.entries(car).filter(([, value]) => value !== undefined && value !== null && value !== ''))

const models: ModelSearch = {
  needs: [byBrand, ['registerDate', '请选择注册日期']],
  request: ({ carInfo: { moldName: vehicleName, registerDate: singeinDate, cityCode } }) => ({
    method: 'form',
    path: '/zhufeng/queryCarModels',
    values: { vehicleName, singeinDate, cityCode },
  }),
  models: ({ carList }: { carList?: CarModel[] } = {}) => carList ?? [],
  taken: (model) => ({
    ...takenFrom(model),
    vehicleNo: model.vehicleCode,
    ...told({
      seatCount: model.seat,
      carLotEquQuality: inKilograms(model.completeKerbMass),
      tonCount: model.toncount,
    }),
  }),
}

/** "1": underwritten; "2": by hand, later; "7": nothing to do yet; anything else says why not. */
async function underwrite({ channelInfo: { orderId } }: DirectQuote, { post }: Underwriter) {
  const reply = await post<Code>('/zhufeng/sendUnderwrite', { orderId })
  if (!reply || sameCode(reply.data, 7)) return
  if (!reply.data) return noVerdict
  if (sameCode(reply.data, 1)) return { kind: 'pay' } as const
  const text = sameCode(reply.data, 2) ? '人核中' : String(reply.data)
  return { kind: 'tell', title: '核保提示', text } as const
}

async function askState({ policyCore: { orderId } }: CarPolicy, { get, reload }: PolicyDesk) {
  if (await get('/zhufeng/acceptInsurance/', { orderId })) await reload()
}

const policySteps: PolicyStep[] = [
  { text: '支付状态查询', isOffered: (policy) => isAt(policy, '2'), run: askState },
  {
    text: '状态查询',
    isOffered: (policy) => isAt(policy, '1') && sameCode(policy.policyCore.submitStatus, 2),
    run: askState,
  },
  {
    text: '上传影像',
    isOffered: (policy) => isAt(policy, '1'),
    run: ({ policyCore: { orderId = '' } }, { openPhotos }) => openPhotos('/pages/mine/zfCar_upLoadFiles', { orderId }),
  },
]

const notOffered = ['051072', '051073', '051079', '051080', '051081']

/** 珠峰 */
export default {
  licence: {
    asks: ['fuelType', 'licenseType'],
    asksInBeijing: ['certificateType', 'certificateNo', 'carProofDate'],
    requires: ['carLotEquQuality', 'certificateNo', 'carProofDate'],
  },
  models,
  covers: { without: (licenseNo) => (licenseNo.length === 7 ? notOffered : [...notOffered, '051059']) },
  quotePath: '/zhufeng/sendOffer',
  persons: {
    asksPostCode: true,
    related: ({ insuredIsOwner, applicantIsInsured }) => ({
      carInsuredRelation: applicantIsInsured ? 1 : 2,
      relationWithHolder: insuredIsOwner ? 1 : 2,
    }),
  },
  underwrite,
  photos: gatewayPhotos,
  policyPhotos: 'removable',
  payMethods: ['1'],
  asksPaymentCode: true,
  paysOffers: true,
  payGateway: '/zhufeng',
  payPolicy: ({ policyRisk: { payUrl } }, { openPayment, sendLink }) => (payUrl ? sendLink(payUrl) : openPayment()),
  policySteps,
} satisfies Partial<CarChannel>
