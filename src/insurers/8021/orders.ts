import { sameCode } from '@/domain/codes'
import type { Order } from '@/domain/orders/order'
import { askForReceipt, cancel, discard, edit, open, shareSigning, view, type Step } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

/** The documents of a case, or the clauses that are to be read. */
function wanted({ seqNo, insuredCode = '', insCode }: Order): Record<string, string> {
  if (sameCode(seqNo, 0)) return { organCode: String(insCode) }
  return sameCode(seqNo, 1) || sameCode(seqNo, 2) ? { bnSLId: insuredCode } : {}
}

const withdraw: Step = { do: 'openWeb', path: '/BaiNian/getCancelHtml', container: '/pages/product/webToBN' }

export default {
  buttons: [
    ['查看', 'not 0', view],
    ['编辑', '0', edit],
    ['删除', '0', discard],
    ['撤件', '101 / 19', withdraw],
    ['撤件', '6', withdraw, ({ serialno }) => sameCode(serialno, 7)],
    ['撤单', '1 | 101 / not 19 | 6 100 / 99', cancel],
    ['申请回执', '7 / 0', askForReceipt],
    // In state 17 the photos come first, after that the signature.
    ['分享', '1 101 / 17', shareSigning],
    ['再次上传影像', '1 101 / 17 18', { do: 'uploadDocuments', further: wanted }],
    ['分享', '1 / not 17 | 101 / not 17 19', shareSigning],
    ['去支付', '/ 99', open('/pages/product/payBN?insureId={id}')],
    ['回执分享', '3', { do: 'shareReceipt' }],
    ['回执', '3', { do: 'receiptByCode' }],
    ['查询', '5', { do: 'refresh' }],
  ],
} satisfies InsurerOrders
