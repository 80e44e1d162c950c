import { insurerStates } from '@/domain/orders/states'
import { cancel, discard, edit, open, sign, view } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

const pay = open('/pages/product/payLA?from=1&id={id}')

export default {
  states: {
    ...insurerStates,
    '8091-0': '双录首次可质检',
    '8091-3': '双录待录制',
    '8091-11': '双录部分驳回',
    '8091-12': '双录整单驳回',
    '8091-13': '双录待投保',
    '8091-14': '双录质检通过(自动)',
    '8091-15': '双录质检通过(人工)',
    '8091-22': '双录补录提交',
    '8091-23': '双录重录提交',
  },
  buttons: [
    ['查看', 'not 0', view],
    ['编辑', '0', edit],
    ['删除', '0', discard],
    ['撤单', '1 / 4 18 19 99', cancel],
    ['去支付', '1 / 99', pay],
    ['再次支付', '1 / 4', pay],
    ['去签名', '1 / 18', sign],
    ['重新修改', '101 / not 2', { do: 'edit', recall: true }],
    ['去人核', '101 / not 2', sign],
    ['回执', '3', { do: 'receipt', page: '/pages/mine/returnReceiptWithoutShare' }],
    ['去双录', '1 / 8091-3 8091-11 8091-12', { do: 'record' }],
    ['影像上传', '127', { do: 'uploadNotices' }],
  ],
} satisfies InsurerOrders
