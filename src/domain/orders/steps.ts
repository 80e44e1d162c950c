import type { NamedCode } from '../codes'
import type { Order } from './order'

/** What a button of an order does, as data. `components/orders/steps.ts` has the doing. */
export type Step =
  | OpenStep
  | { do: 'edit'; recall?: true }
  | SendStep
  | { do: 'issue' }
  | WithdrawStep
  | WebStep
  | PayOutsideStep
  | { do: 'payAtInsurer' }
  | { do: 'sharePayment' }
  | { do: 'sign' }
  | { do: 'uploadDocuments'; further?: (order: Order) => Record<string, string> }
  | { do: 'uploadNotices' }
  | { do: 'receipt'; page?: string }
  | { do: 'receiptByCode' }
  | { do: 'shareReceipt' }
  | { do: 'shareSigning' }
  | { do: 'refresh' }
  | PolicyStep
  | { do: 'record' }

/** Opens a page of the app. "{id}" in its address stands for that field of the order. */
interface OpenStep {
  do: 'open'
  page: string
  /** Asked before. */
  question?: string
}

/** Has a service do something with the order, once the agent has confirmed it. */
interface SendStep {
  do: 'send'
  path: string
  /** What the service calls the order's id, if not `insuredId`. */
  idName?: 'insureId'
}

/** Withdraws the application for one of these reasons. */
export interface WithdrawStep {
  do: 'withdraw'
  reasons: readonly NamedCode[]
  /** The insurer wants it in the agent's words, too. */
  inWords?: true
}

/** Opens a page of the insurer, whose address a service gives. */
interface WebStep {
  do: 'openWeb'
  path: string
  container: string
  question?: string
  /** The page knows the agent by the token. */
  needsToken?: true
}

/** A request about an order. */
export interface OrderRequest {
  method: 'get' | 'post'
  path: string
  /** What the service calls the order's id, if not `insuredId`. */
  idName?: string
}

/** Has the premium paid in the system browser. */
interface PayOutsideStep {
  do: 'payOutside'
  /** Gives what the address is made of. */
  request?: OrderRequest
  /** From the reply and the order; one that begins with "/" is on the agency's site. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each service has a reply of its own
  address: (reply: any, order: Order) => string
  /** Said when the agent comes back, and after how many milliseconds. */
  text?: string
  absence?: number
}

/** Opens the electronic policy: its address stands in the order, or a service gives it. */
interface PolicyStep {
  do: 'openPolicy'
  from: OrderRequest | 'insuredTwomessage' | 'electInsure'
}

export type StepOf<Name extends Step['do']> = Extract<Step, { do: Name }>

export const open = (page: string, question?: string): Step => ({ do: 'open', page, question })
export const send = (path: string, idName?: 'insureId'): Step => ({ do: 'send', path, idName })
export const openPolicy = (from: StepOf<'openPolicy'>['from']): Step => ({ do: 'openPolicy', from })

/* What several insurers have. */
export const view = open('/pages/mine/myOrderDetail?type=1&id={id}')
export const viewPolicy = open('/pages/mine/myOrderDetail_new?id={id}')
export const edit: Step = { do: 'edit' }
export const discard = send('/api/insured/deleteInsured')
export const deletePolicy = send('/api/insured/deletePolicy')
export const cancel = send('/api/insured/cancelInsured')
export const askForReceipt = send('/api/insured/receiptApplication')
export const sign: Step = { do: 'sign' }
export const uploadDocuments: Step = { do: 'uploadDocuments' }
export const shareSigning: Step = { do: 'shareSigning' }
export const receipt: Step = { do: 'receipt' }
/** After a payment in the system browser. */
export const paidOutside = { text: '支付成功后，请到我的->寿险保单中进行查看。', absence: 1000 }
