import type { SavedApplication } from '../application/saved'
import { sameCode, type Code } from '../codes'
import type { CardBill } from './card'

/** How an insurer takes a premium from a card: what it makes of the desk at which the agent pays. */
export type CardPayment = (desk: PaymentDesk) => CardProcedure

export interface CardProcedure {
  /** What the button says. */
  button: string
  /** Has to be agreed to before the premium is taken. */
  agreement?: Agreement
  /** Gets the card and what is to be paid. Gives nothing if that failed; the agent can have it repeated. */
  load(): Promise<CardBill | undefined>
  /** What the bank wants before the debit. Told and asked for once the agent can read the sum. */
  begin?(): void
  /** Has the premium taken. True when it was, and the policy is still to be asked for. */
  pay(form: CardBill): Promise<boolean | void>
  /** For insurers that are asked for the policy once the premium is taken. */
  issue?: Issue
  /** How the customer allows the debit, for procedures that call `desk.authorize`. */
  authorization?: Authorization
}

/** By a code that comes to the customer's phone. */
export interface Authorization {
  title: string
  button: string
  agreement?: Agreement
  /** How many digits a code has, if all have the same. */
  codeLength?: number
  /** Has a code sent; true when that was done. */
  requestCode(): Promise<boolean | void>
  /** True when the bank allows the debit. */
  confirm(code: string): Promise<boolean | void>
}

/** Answered with a verdict. */
export interface Issue {
  path: string
  values: Values
  /** What the agent is told when it is done. */
  done: string
}

export interface Agreement {
  /** What the agent ticks, before the title. */
  sentence: string
  title: string
  text: string
  /** Told while it isn't ticked. */
  missing: string
}

type Values = Record<string, unknown>

/** What a gateway says. Any part of its data may be missing. */
export interface Answer<Data = unknown> {
  code: Code
  message?: string
  data?: Partial<Data> | null
}

export const succeeds = ({ code }: Answer) => sameCode(code, 200)

/** What became of a request that a gateway has accepted. */
export interface Verdict {
  /** 0: it is done. */
  type: Code
  message: string
}

/** Whether it is done. Undefined if the gateway doesn't say. */
export const readVerdict = (verdict: Answer<Verdict>['data']) =>
  sameCode(verdict?.type, '') ? undefined : sameCode(verdict?.type, 0)

/** For gateways whose other verdicts leave open whether the premium is taken. */
export const readDone = (verdict: Answer<Verdict>['data']) => readVerdict(verdict) || undefined

/** How values are sent to the product service: in the address, as JSON, or as a form. */
export type Way = 'get' | 'post' | 'form'

type Send = <Data = object>(way: Way, path: string, values: Values) => Promise<Answer<Data> | undefined>

/**
 * Asks for money. Gives the answer if it tells whether the money was taken. Without one nobody knows: the agent is sent
 * to look it up, and has to confirm the next attempt. Where code 200 alone doesn't say that it was taken, `readTaken`
 * does: undefined if the answer leaves it open.
 */
export type Debit = <Data = object>(
  way: Way,
  path: string,
  values: Values,
  readTaken?: (data: Answer<Data>['data']) => boolean | undefined,
) => Promise<Answer<Data> | void>

/** What the payment page does for a procedure. Nothing comes back to one whose page the agent has left. */
export interface PaymentDesk {
  insureId: string
  /** The customer comes from the bank's page, where the card was signed for debits. */
  isSigned: boolean

  /** Gives a success only; otherwise the agent is told why there is none. */
  ask: Send
  /** Gives refusals, too. */
  hear: Send
  debit: Debit
  /** The application that is paid for. It is asked for until it tells the sum. */
  application(): Promise<SavedApplication | undefined>

  /** A short notice; of a fault where a gateway doesn't say what is the matter. */
  toast(text: string | undefined): void
  tell(text: string, title?: string): Promise<void>
  /** Tells how it ended, or where that can be looked up, then leads to the orders. */
  end(text: string | undefined, title?: string): Promise<void>
  /** Leads to the orders. */
  leave(): void
  /** Tells why nothing can be paid, then leads home. */
  giveUp(text: string): Promise<void>

  /** The customer has to allow the debit: until then the button leads there. A code may be on its way, or is wanted. */
  authorize(phone: string | undefined, code?: 'sent' | 'wanted'): void
  /** Leads to the bank's page on which the card is signed for debits. */
  signAtBank(address: string): void
}
