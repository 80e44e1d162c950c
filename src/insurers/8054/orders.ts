import { deletePolicy, open, openPolicy, paidOutside } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

export default {
  neverIssued: true,
  buttons: [
    ['查看', '', open('/pages/mine/myOrderDetail_AS?id={id}')],
    [
      '再次支付',
      '1 / 99 4',
      {
        do: 'payOutside',
        address: (_, { id }) => `/ASPay/index.html?insureId=${id}`,
        ...paidOutside,
      },
    ],
    ['电子保单', '5 / 5', openPolicy('insuredTwomessage')],
    ['删除', 'not 5 / not 5', deletePolicy],
  ],
} satisfies InsurerOrders
