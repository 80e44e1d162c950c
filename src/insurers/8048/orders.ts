import { open } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

export default {
  buttons: [['查看', '', open('/pages/mine/myOrderDetail_changsheng?id={id}')]],
} satisfies InsurerOrders
