import { open, openPolicy } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

export default {
  neverIssued: true,
  buttons: [
    ['查看', '', open('/pages/mine/myOrderDetail_GR?id={id}')],
    ['电子保单', '5 / 5', openPolicy('insuredTwomessage'), ({ insuredTwomessage }) => Boolean(insuredTwomessage)],
  ],
} satisfies InsurerOrders
