import { edit, openPolicy, view } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

export default {
  buttons: [
    ['查看', 'not 0', view],
    ['编辑', '0', edit],
    ['电子保单', '5', openPolicy('insuredTwomessage'), ({ insuredTwomessage }) => Boolean(insuredTwomessage)],
  ],
} satisfies InsurerOrders
