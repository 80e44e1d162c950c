import { edit, open, openPolicy, view } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

export default {
  buttons: [
    ['查看', 'not 0', view],
    ['编辑', '0', edit],
    ['支付', '1 / 3', open('/pages/product/payment?id={id}&type=2&prodName={prodName}&prodType=4')],
    ['电子保单', '5 / 5', openPolicy({ method: 'post', path: '/YanZhao/ElectronicPolicy' })],
  ],
} satisfies InsurerOrders
