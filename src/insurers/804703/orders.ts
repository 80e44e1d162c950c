import { namedCodes } from '@/domain/codes'
import { discard, edit, open, openPolicy, send, view, viewPolicy, type Step } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

const withdraw: Step = {
  do: 'withdraw',
  reasons: namedCodes(`
    00 客户申请撤单
    01 未同意体检客户申请撤单
    02 未同意生调客户申请撤单
    03 未同意加费客户申请撤单
    04 未同意特约客户申请撤单
    05 未同意保险计划变更客户申请撤单
    06 不符合投保规则
    07 逾期未体检
    08 逾期未生调
    09 逾期未加费
    10 逾期未回复特约
    11 逾期未回复保险计划变更
    12 逾期未回复调取医疗资料
    13 逾期未回复调取医疗资料
    14 其他
  `),
  inWords: true,
}

const pay = open('/pages/product/payAX?id={id}')

export default {
  neverIssued: true,
  buttons: [
    ['查看', 'not 0', view],
    ['支付', '1 / 99', pay],
    ['再次支付', '1 / 4', pay],
    ['电子保单', '5 / 5', openPolicy({ method: 'get', path: '/api/insured/axuploadPolicy', idName: 'insureId' })],
    ['撤单', '101 / 2 | 1 / 4 99', withdraw],
    ['编辑', '0', edit],
    ['删除', '0', discard],
    ['签单', '7 / 5', send('/api/insured/signPolicy', 'insureId')],
  ],
  policyButtons: [
    ['查看', '', viewPolicy],
    ['支付', '8 / 99', { do: 'sharePayment' }],
  ],
} satisfies InsurerOrders
