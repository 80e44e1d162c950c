import {
  askForReceipt,
  discard,
  edit,
  open,
  openPolicy,
  receipt,
  uploadDocuments,
  view,
  type Step,
} from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

const withdraw: Step = {
  do: 'openWeb',
  path: '/xinTai/getCheDanHtml',
  container: '/pages/product/webToCJ',
  question: '是否撤件',
  needsToken: true,
}

export default {
  states: {
    0: '支付失败',
    1: '支付成功承保成功',
    2: '支付中',
    3: '支付成功承保失败',
    4: '支付成功',
    5: '已支付',
    6: '人工核保中',
    7: '核保通过',
    8: '已撤单',
    9: '待撤件',
    17: '核保通过，待上传影像',
    18: '核保通过，待客户签字',
  },
  isExplicit: true,
  buttons: [
    ['查看', 'not 0', view],
    ['编辑', '0', edit],
    ['再次支付', '6 / 0', open('/pages/product/payXT?id={id}')],
    ['撤件', '1 | 100 / 9 | 101 / 6 17 18 | 6 / 0 4 6', withdraw],
    ['删除', '0', discard],
    ['再次上传影像', '1 | 101 / not 2 6', uploadDocuments],
    ['申请回执', '7 / 5', askForReceipt],
    ['回执', '3', receipt],
    ['电子保单', '7 / 5', openPolicy({ method: 'post', path: '/xinTai/getEPolicy' })],
  ],
} satisfies InsurerOrders
