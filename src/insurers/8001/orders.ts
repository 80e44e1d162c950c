import { insurerStates } from '@/domain/orders/states'
import {
  cancel,
  discard,
  edit,
  open,
  receipt,
  shareSigning,
  uploadDocuments,
  view,
  type Reason,
} from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

const reasons: Reason[] = [
  { code: '1', label: '客户要求撤保' },
  { code: '2', label: '客户经济困难' },
  { code: '3', label: '客户变更险种' },
  { code: '4', label: '客户不愿回复照会' },
  { code: '5', label: '客户不接受核保决定' },
  { code: '6', label: '业务员服务不佳' },
  { code: '7', label: '其他原因' },
]

export default {
  states: { ...insurerStates, 19: '已签名，已上传影像，待支付' },
  isExplicit: true,
  buttons: [
    ['支付', '6 / 19', open('/pages/product/payFD?id={id}')],
    ['查看', 'not 0', view],
    ['编辑', '0', edit],
    ['删除', '0', discard],
    ['撤单', '100 1 101 | 6 / 19', cancel],
    ['撤件', '2 6 / 2 15 6 9', { do: 'withdraw', reasons }],
    ['回执', '3', receipt],
    ['分享', '1 101 / 18', shareSigning],
    ['上传影像', '1 101 / 17', uploadDocuments],
    ['再次上传影像', '1 101 / 18', uploadDocuments],
  ],
} satisfies InsurerOrders
