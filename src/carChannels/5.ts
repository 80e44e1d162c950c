import { usualRoad } from '@/domain/directCars/underwriting'
import type { CarChannel } from '.'

/** 泰康 */
export default {
  older: { payment: { isCode: true } },
  underwrite: usualRoad,
  policyPhotos: 'none',
  issuesOnPayment: true,
  payMethods: ['1', '3'],
  asksPaymentCode: true,
} satisfies Partial<CarChannel>
