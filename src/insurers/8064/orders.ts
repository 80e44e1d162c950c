import { deletePolicy, edit, send, view } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

export default {
  neverIssued: true,
  buttons: [
    ['查看', 'not 0', view],
    ['编辑', '0', edit],
    ['承保', '1 / 22', send('/api/insured/paUnderWriting')],
    ['删除', 'not 5 / not 5', deletePolicy],
  ],
} satisfies InsurerOrders
