import { deletePolicy, discard, edit, open, openPolicy, view } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

export default {
  neverIssued: true,
  buttons: [
    ['查看', 'not 0', view],
    ['编辑', '0', edit],
    ['支付', '1 / 3 4 99', open('/pages/product/payment?id={id}&type=2&prodName={prodName}')],
    ['删除', '0', discard],
    ['出单', '1 / 5', { do: 'issue' }],
    ['电子保单', '5', openPolicy({ method: 'get', path: '/api/insured/showElectronicPolicy', idName: 'id' })],
    // Before the submission there are two records to delete, each with a button of its own.
    ['删除', 'not 5 / not 5', deletePolicy],
  ],
} satisfies InsurerOrders
