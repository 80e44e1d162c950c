import { open, openPolicy } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

/** Group policies: their pages know them by the id of the policy. */
export default {
  neverIssued: true,
  buttons: [
    ['查看', '', open('/pages/mine/myOrderDetail_TK?id={insuredId}')],
    ['支付', '1 / 99', open('/pages/product/paymentTKTX?id={insuredId}&type=2&premiums={premium}')],
    ['批增', '2 / 5', open('/pages/mine/myOrderDetail_TK_AD?id={insuredId}')],
    ['换人', '2 / 5', open('/pages/mine/myOrderDetail_TK_M?id={insuredId}')],
    ['电子保单', '2 / 5', openPolicy('electInsure')],
  ],
} satisfies InsurerOrders
