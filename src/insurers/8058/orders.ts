import { open, openPolicy } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

export default {
  buttons: [
    ['查看', '', open('/pages/mine/myOrderDetail_FC?id={id}')],
    [
      '支付',
      '1 / 99',
      {
        do: 'payOutside',
        request: { method: 'get', path: '/renShou/payPolicy' },
        address: (address) => address,
      },
    ],
    ['电子保单', '5 / 5', openPolicy('insuredTwomessage'), ({ insuredTwomessage }) => Boolean(insuredTwomessage)],
  ],
} satisfies InsurerOrders
