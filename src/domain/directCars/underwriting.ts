import { sameCode, type Code } from '../codes'
import type { SamePersons } from './persons'
import type { Covers, DirectQuote } from './quote'

/** What follows once an insurer has answered, or has nothing to be asked. */
export type NextStep =
  /** The payment page. */
  | { kind: 'pay' }
  /** A page where documents are uploaded. */
  | { kind: 'page'; route: string; query: Record<string, string> }
  /** A message. Whoever has read it gets to 我的, unless there is something to change here. */
  | { kind: 'tell'; title: string; text: string; stays?: boolean }
  /** The customer signs on paper, or on the picture of a code. */
  | { kind: 'sign'; picture: string }
  /** The customer pays behind a link, for the car with this plate. */
  | ({ kind: 'link' } & Record<'quoteId' | 'licenseNo' | 'insuredName' | 'insuredPhone', string>)

/** Asks the car service. Gives nothing where it refused or didn't answer, which the agent has been told. */
export interface Underwriter {
  get<T>(path: string, query?: Record<string, unknown>): Promise<{ data?: T } | undefined>
  post<T>(path: string, body?: Record<string, unknown>): Promise<{ data?: T } | undefined>
}

/** An insurer's way from an offer to its underwriting. Without a step the agent stays where they are. */
export type Road = (quote: DirectQuote, service: Underwriter, same: SamePersons) => Promise<NextStep | undefined>

export const manualHint = '(如需上传影像请到:我的->出单记录->出单详情->核保附件中进行上传)'

/** Why an offer isn't underwritten: each hint stands below its heading. */
export const readable = (reason: string) =>
  ['商业险提示:', '交强险提示:'].reduce((text, heading) => text.replace(heading, `\n${heading}\n`), reason).trim()

export interface Verdict {
  carRiskInfo: { quoteStatus: Code; submitStatus: Code; quoteMsg?: string; submitMsg?: string }
  payUrl?: string
}

/** An answer may say nothing. */
export const noVerdict: NextStep = { kind: 'tell', title: '核保提示', text: '未收到核保结果，请稍后重试', stays: true }

/* What is said where an insurer gives no reason. */
export const byHand = '已转人工核保，请留意核保结果'
export const notPassed = '核保未通过，请联系保险公司'

/** What follows from the car service's own answer. `passed` differs by insurer, and so does what is said besides. */
export function stepAfter(verdict?: Verdict, passed: NextStep = { kind: 'pay' }, hint = ''): NextStep {
  if (!verdict?.carRiskInfo) return noVerdict
  const { quoteStatus, submitStatus, quoteMsg, submitMsg } = verdict.carRiskInfo
  if (!sameCode(quoteStatus, 1))
    return { kind: 'tell', title: '报价提示', text: quoteMsg || '报价未成功，请重新报价', stays: true }
  if (sameCode(submitStatus, 1)) return passed
  if (sameCode(submitStatus, 2)) return { kind: 'tell', title: '人工核保提示', text: (submitMsg || byHand) + hint }
  return { kind: 'tell', title: '核保提示', text: submitMsg || notPassed, stays: true }
}

/** The road of the insurers whose offers the car service itself has underwritten. */
export const usualRoad: Road = async (quote, { post }) => {
  const reply = await post<Verdict>('/quote/againSubmitInfo', { ...quote })
  return reply && stepAfter(reply.data)
}

/** Nobody has underwritten the offer yet. */
export const canBeUnderwritten = ({ submitStatus }: Covers) => ['', '-1', '9'].includes(String(submitStatus ?? ''))
