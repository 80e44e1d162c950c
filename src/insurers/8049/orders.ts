import { edit, openPolicy, view } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

export default {
  buttons: [
    ['查看', 'not 0', view],
    ['编辑', '0', edit],
    ['支付', '1 / 3', { do: 'payAtInsurer' }],
    ['电子保单', '5 / 5', openPolicy({ method: 'post', path: '/DaDi/getPolicy' })],
  ],
} satisfies InsurerOrders
