import { deletePolicy, open, openPolicy } from '@/domain/orders/steps'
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
        text: '支付成功后，请到我的->保单记录中进行查看。',
        absence: 1000,
      },
    ],
    ['电子保单', '5 / 5', openPolicy('insuredTwomessage')],
    ['删除', 'not 5 / not 5', deletePolicy],
  ],
} satisfies InsurerOrders
