import { namedCodes } from '@/domain/codes'
import { withoutTime } from '@/domain/date'
import {
  askForReceipt,
  cancel,
  discard,
  edit,
  open,
  receipt,
  shareSigning,
  uploadDocuments,
  view,
} from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

const reasons = namedCodes(`
  1 在核保前投保人要求
  2 在核保后投保人要求
  3 在核保前公司取消
  4 在核保后公司取消
  5 重复注册
  6 错误
  9 其他
`)

export default {
  buttons: [
    ['查看', 'not 0', view],
    ['编辑', '0', edit],
    ['删除', '0', discard],
    ['撤单', '100 1 101', cancel],
    ['撤件', '2 6 / 2 15 6 9', { do: 'withdraw', reasons }],
    ['申请回执', '7 / 0', askForReceipt],
    ['回执', '3', receipt],
    ['上传影像', '1 101 / 17', uploadDocuments],
    ['再次上传影像', '1 101 / 18', uploadDocuments],
    ['分享', '1 101 / 18', shareSigning],
    ['上传病例', '2 6 / 2', open('/pages/mine/upLoadCase?insuredId={id}', '是否去上传病例')],
    [
      '再次划款',
      '100 / 4',
      open('/pages/mine/goZF?productId={productId}&totalPrem={totalPrem}&insuredId={id}'),
      // The insurer debits once more on the day of the application only.
      ({ makeDate }, today) => withoutTime(makeDate) === today,
    ],
  ],
} satisfies InsurerOrders
