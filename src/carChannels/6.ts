import { sameCode, type Code } from '@/domain/codes'
import { byBrand, takenFrom, type ModelSearch } from '@/domain/directCars/models'
import type { CarModel, DirectQuote } from '@/domain/directCars/quote'
import { byHand, manualHint, noVerdict, type Underwriter } from '@/domain/directCars/underwriting'
import type { CarChannel } from '.'

/** Models are found by what their names have besides Chinese. */
const models: ModelSearch = {
  needs: [byBrand],
  request({ carInfo: { moldName = '', cityCode } }) {
    const values = { modelName: moldName.replace(/[\u4e00-\u9fa5]/g, ''), cityCode, machineCode: '' }
    return { method: 'get', path: '/bohaiChannel/selectVehicleList', values }
  },
  models: (data: CarModel[] | undefined) => data ?? [],
  taken: (model) => ({
    ...takenFrom(model),
    fuelType: model.fuelType || '',
    tonNumber: model.tonNumber || 0,
    carLotEquQuality: model.emptyWeight || 0,
    vehicleHyCode: model.vehicleHyCode || '',
  }),
}

async function underwrite(quote: DirectQuote, { post }: Underwriter) {
  const path = `/bohaiChannel/carProposalUndwrt/${quote.quoteId}`
  const reply = await post<{ state: Code; msg?: string }>(path, { ...quote })
  if (!reply) return
  if (!reply.data) return noVerdict
  const { state, msg } = reply.data
  if (!sameCode(state, 2)) return { kind: 'pay' } as const
  return { kind: 'tell', title: '人核保提示', text: (msg || byHand) + manualHint } as const
}

/** 渤海 */
export default {
  models,
  covers: { counts: { '051064': '2', '051079': '1 2', '051080': '1 2', '051081': '1 2' } },
  startsAtMidnight: true,
  quotePath: '/bohaiChannel/quato',
  underwrite,
  issuesOnPayment: true,
  paysOnWeb: true,
  payPolicy: (_, { openPayment }) => openPayment(),
} satisfies Partial<CarChannel>
