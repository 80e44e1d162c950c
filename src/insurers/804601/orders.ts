import { insurerStates } from '@/domain/orders/states'
import { open } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

export default {
  states: { ...insurerStates, 19: '已签名，已上传影像，待支付' },
  isExplicit: true,
  policyButtons: [['查看', '', open('/pages/mine/myOrderDetail_huagui?type=1&id={id}')]],
} satisfies InsurerOrders
