import { usualRoad } from '@/domain/directCars/underwriting'
import type { CarChannel } from '.'

/** 泰山 */
export default {
  older: { asksIdCard: true, payment: {} },
  underwrite: usualRoad,
  policyPhotos: 'none',
  issuesOnPayment: true,
  payMethods: ['1', '2'],
} satisfies Partial<CarChannel>
