import { discard, edit, open, openPolicy, send, view, viewPolicy, type Step } from '@/domain/orders/steps'
import type { InsurerOrders } from '@/insurers/orders'

const withdraw: Step = {
  do: 'withdraw',
  reasons: [
    { code: '00', label: '客户申请撤单' },
    { code: '01', label: '未同意体检客户申请撤单' },
    { code: '02', label: '未同意生调客户申请撤单' },
    { code: '03', label: '未同意加费客户申请撤单' },
    { code: '04', label: '未同意特约客户申请撤单' },
    { code: '05', label: '未同意保险计划变更客户申请撤单' },
    { code: '06', label: '不符合投保规则' },
    { code: '07', label: '逾期未体检' },
    { code: '08', label: '逾期未生调' },
    { code: '09', label: '逾期未加费' },
    { code: '10', label: '逾期未回复特约' },
    { code: '11', label: '逾期未回复保险计划变更' },
    { code: '12', label: '逾期未回复调取医疗资料' },
    { code: '13', label: '逾期未回复调取医疗资料' },
    { code: '14', label: '其他' },
  ],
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
