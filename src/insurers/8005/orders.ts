import {
  askForReceipt,
  cancel,
  discard,
  edit,
  open,
  receipt,
  send,
  shareSigning,
  uploadDocuments,
  view,
} from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

export default {
  buttons: [
    ['查看', 'not 0', view],
    ['编辑', '0', edit],
    ['删除', '0', discard],
    ['再次支付', '6 / 4', open('/pages/product/payXT?id={id}')],
    ['撤件', '6 / 4 | 101 / 3', send('/ChangCheng/rescind')],
    ['撤单', '1 | 100 / 8', cancel],
    ['回执', '3', receipt],
    ['申请回执', '7', askForReceipt],
    ['再次上传影像', '1 / 18', uploadDocuments],
    ['分享', '1 / 17 18', shareSigning],
    ['上传影像', '1 / 17', uploadDocuments],
  ],
} satisfies InsurerOrders
