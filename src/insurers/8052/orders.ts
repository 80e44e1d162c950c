import { paidOutside, viewPolicy } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

export default {
  buttons: [
    ['查看', '', viewPolicy],
    [
      '再次支付',
      '1 / 99 4',
      {
        do: 'payOutside',
        request: { method: 'post', path: '/api/insured/createPayOrder', idName: 'insured' },
        address: ({ message }) => message,
        ...paidOutside,
      },
    ],
  ],
} satisfies InsurerOrders
