import { namedCodes } from '@/domain/codes'
import { insurerStates } from '@/domain/orders/states'
import { cancel, discard, edit, open, receipt, shareSigning, uploadDocuments, view } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

const reasons = namedCodes(`
  1 客户要求撤保
  2 客户经济困难
  3 客户变更险种
  4 客户不愿回复照会
  5 客户不接受核保决定
  6 业务员服务不佳
  7 其他原因
`)

export default {
  states: { ...insurerStates, 19: '已签名，已上传影像，待支付' },
  isExplicit: true,
  buttons: [
    ['查看', 'not 0', view],
    ['编辑', '0', edit],
    ['删除', '0', discard],
    ['撤单', '100 1 101 | 6 / 19', cancel],
    ['撤件', '2 6 / 2 15 6 9', { do: 'withdraw', reasons }],
    ['回执', '3', receipt],
    ['上传影像', '1 101 / 17', uploadDocuments],
    ['再次上传影像', '1 101 / 18', uploadDocuments],
    ['分享', '1 101 / 18', shareSigning],
    ['支付', '6 / 19', open('/pages/product/payFD?id={id}')],
  ],
} satisfies InsurerOrders
