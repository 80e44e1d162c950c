import type { OrderButton } from '@/domain/orders/buttons'
import type { Order } from '@/domain/orders/order'
import type { Step } from '@/domain/orders/steps'
import { edit, openInsurersPage, openPage, send, withdraw } from './application'
import { openPolicy, record, uploadDocuments, uploadNotices } from './documents'
import { issue, pay, payAtInsurer, sharePayment, sign } from './payment'
import { receipt, receiptByCode, shareReceipt } from './receipt'
import { shareSigning } from './sharing'
import type { OrderTools, StepWork } from './tools'

/** All that can be done with an order. Which order offers what stands in `insurers/<code>/orders.ts`. */
const works: { [Name in Step['do']]: StepWork<Name> } = {
  open: openPage,
  edit,
  send,
  withdraw,
  openWeb: openInsurersPage,

  sign,
  payOutside: pay,
  payAtInsurer,
  sharePayment,
  issue,

  uploadDocuments,
  uploadNotices,
  record,
  openPolicy,

  receipt,
  receiptByCode,
  shareReceipt,
  shareSigning,

  async refresh({ ask, list }, order) {
    const reply = await ask({ method: 'get', path: '/api/insured/baiNianPolicyOrder' }, order)
    if (!reply) return
    list.clearFilter()
    list.reload()
  },
}

/** Does what a button of the order says. */
export function press([text, , step]: OrderButton, order: Order, tools: OrderTools) {
  const work = works[step.do] as StepWork<Step['do']>
  return work(tools, order, step, text)
}
