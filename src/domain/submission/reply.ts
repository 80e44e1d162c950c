import { sameCode, type Code } from '../codes'

/** What the service says to an application. */
export interface SubmissionReply {
  type: Code
  /** The id under which the application is saved now. */
  insureId: string
  /** For an accepted application: what is to be done next. */
  prodType?: Code
  /** An address, a case, or a text to read, by type. */
  message?: string
}

type Destination =
  /** Nowhere: the agent reads why, and decides. */
  | 'refusal'
  | 'recording'
  | 'underwriting'
  /** Pages of the app. */
  | 'documents'
  | 'furtherDocuments'
  | 'insurersDocuments'
  | 'payment'
  | 'cardPayment'
  | 'signature'
  /** Pages outside the app. */
  | 'payAddress'
  | PayService
  /** What is left to do is found in the order lists. */
  | 'orders'

/** Who is asked for the address at which an accepted application is paid. */
export type PayService = 'payUrl' | 'huaHai' | 'daDi'

interface WayOn {
  to: Destination
  /** Told first, for a moment. */
  toast?: string
  /** Told first, to be acknowledged. */
  tells?: string
  /** How long it stands before the page changes, in milliseconds. */
  pause?: number
  /** Another tap on "提交" goes there again. */
  repeats?: boolean
}

export interface NextStep extends WayOn {
  reply: SubmissionReply
  accepted: boolean
}

const documents: WayOn = { to: 'documents', toast: '提交成功', pause: 1000 }
const payment: WayOn = { to: 'payment', toast: '提交成功', pause: 500, repeats: true }
const signature: WayOn = { to: 'signature', toast: '提交成功，请开始签名' }
const pay = (to: PayService): WayOn => ({ to, tells: '提交成功，请支付。' })

/** By `prodType`. */
const accepted: Record<string, WayOn> = {
  0: { to: 'payAddress', toast: '提交成功，请开始支付' },
  1: documents,
  2: documents,
  3: payment,
  4: payment,
  5: { ...payment, to: 'cardPayment' },
  6: { ...pay('daDi'), repeats: true },
  7: documents,
  9: documents,
  11: pay('payUrl'),
  12: pay('huaHai'),
  14: documents,
  17: signature,
  19: signature,
}

/** By `type`. */
const others: Record<string, WayOn> = {
  1: { to: 'refusal' },
  3: { to: 'furtherDocuments' },
  4: { to: 'documents', pause: 1000 },
  5: { to: 'recording' },
  6: { to: 'insurersDocuments' },
}

/** Whatever isn't known is for the underwriters; a reply without a type accepts nothing. */
export function nextStep(reply: SubmissionReply): NextStep {
  const wayOn = sameCode(reply.type, 0)
    ? (accepted[String(reply.prodType)] ?? { to: 'orders' })
    : (others[String(reply.type)] ?? { to: 'underwriting' })
  // A case that goes to other underwriters is as good as accepted: it isn't to be submitted again.
  return { ...wayOn, reply, accepted: sameCode(reply.type, 0) || sameCode(reply.type, 4) }
}

/** What another tap on "提交" does once the application was accepted: it is never submitted again. */
export const nextTime = (step: NextStep): NextStep =>
  step.repeats ? { ...step, tells: undefined } : { to: 'orders', reply: step.reply, accepted: true }

/** The page of the app to which a step leads. */
export function pageOf({ to, reply: { type, insureId: id, prodType, message } }: NextStep): string | undefined {
  switch (to) {
    case 'documents':
      return `/pages/mine/ta_upLoadFiles?insuredId=${id}` + (sameCode(type, 4) ? `&bnSLId=${message}` : '')
    case 'furtherDocuments':
      return '/pages/mine/ax_upLoadFiles'
    case 'insurersDocuments':
      return `/pages/mine/la_uploadFiles?showUpload=false&insuredId=${id}`
    case 'payment':
      return `/pages/product/payment?id=${id}&type=1&prodType=${prodType}`
    case 'cardPayment':
      return `/pages/product/payAX?id=${id}`
  }
}
