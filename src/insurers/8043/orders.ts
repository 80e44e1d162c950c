import { cancel, discard, edit, open, receipt, sign, view } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

export default {
  buttons: [
    ['查看', 'not 0', view],
    ['编辑', '0', edit],
    ['删除', '0', discard],
    ['撤单', '100 1 | 6 / 19', cancel],
    ['去签名', '1 101 / 18', sign],
    ['去支付', '6 / 99', open('/pages/product/payZH?insureId={id}')],
    ['回执', '7 / 0', receipt],
  ],
} satisfies InsurerOrders
