import { sameCode, type Code } from '../codes'
import type { Amount } from '../money'
import { beijing } from './codes'
import { boughtCovers, roadRescue } from './covers'
import type { Car, CoverEntry, Persons, ServedFile } from './quote'

/** What an offer has become once it was underwritten: a policy to be paid, issued, or withdrawn. */
export interface CarPolicy {
  policyCar: Partial<Car> & { policyId?: string }
  policyCore: {
    channelCode?: string
    /** What the insurer calls the order. */
    orderId?: string
    /** 1 in underwriting, 2 to be paid, 3 issued, 4 payment withdrawn, 5 withdrawn, 6 failed, 7 not underwritten yet. */
    policyState?: Code
    submitStatus?: Code
  }
  policyPerson: Persons
  policyRisk: PolicyCovers
  policyFileList?: ServedFile[]
}

/** `Mtpl` is the compulsory cover, `Motor` the commercial ones. */
export interface PolicyCovers {
  startTimeMtpl?: string
  startTimeMotor?: string
  /** The numbers of the policies, and of the proposals that they come from. */
  mtplPid?: string
  motorPid?: string
  mtplNo?: string
  motorNo?: string
  sumPremium?: Amount
  mtplPremium?: Amount
  taxPremium?: Amount
  motorPremium?: Amount
  kindList?: CoverEntry[]
  /** Of the underwriting: 0 refused, 1 passed, 2 by hand, 8 begun, 9 waiting. */
  submitStatus?: Code
  submitMsg?: string
  /** "Y": its photos have been looked at before. */
  submitFlag?: string
  /** Where it is paid, if that is known. */
  payUrl?: string
}

/** The record with all its parts, whatever the service leaves out. */
export const wholePolicy = (served: Partial<CarPolicy> = {}): CarPolicy => ({
  ...served,
  policyCar: served.policyCar ?? {},
  policyCore: served.policyCore ?? {},
  policyPerson: served.policyPerson ?? {},
  policyRisk: served.policyRisk ?? {},
})

const isOneOf = (codes: string, code: Code) => codes.split(' ').some((other) => sameCode(other, code))

/** Whether a policy stands at one of these states: "4 5 6". */
export const isAt = ({ policyCore }: CarPolicy, states: string) => isOneOf(states, policyCore.policyState)

/** Whether its underwriting has come to one of these results. */
export const isJudged = ({ policyRisk }: CarPolicy, results: string) => isOneOf(results, policyRisk.submitStatus)

export const isPayable = (policy: CarPolicy) => isAt(policy, '2') && isJudged(policy, '1')

/** The commercial covers. How often the road rescue comes is told by its number alone. */
export function policyCovers({ kindList = [] }: PolicyCovers) {
  const isRescue = ({ kindCode }: CoverEntry) => kindCode === roadRescue
  const taken = kindList.filter((kind) => !isRescue(kind) || !sameCode(kind.quantity, 0))
  const times = taken.find(isRescue)?.quantity
  return boughtCovers(taken, { counts: { [roadRescue]: String(times ?? '') } })
}

/** Something that can be done about a policy. */
export interface PolicyStep {
  text: string
  isOffered: (policy: CarPolicy) => boolean
  run: (policy: CarPolicy, desk: PolicyDesk) => unknown
}

type Values = Record<string, unknown>
type Reply<T> = Promise<{ data?: T } | undefined>

/** What the page of a policy does for its insurer's steps. */
export interface PolicyDesk {
  /** What the services call the policy. */
  id: string
  /** Asks the car service. Gives nothing where it refused or didn't answer, which the agent has been told. */
  get<T>(path: string, query?: Values): Reply<T>
  /** Give the value that is asked for, here that of a field. It may be missing as well. */
  ask<T>(path: string, field: string, query?: Values): Promise<T | undefined>
  form<T>(path: string, body?: Values): Promise<T | undefined>
  /** Has it paid on the payment page. */
  openPayment(): void
  /** Has the customer sign on paper, which the payment follows, or on the picture of a code. */
  sign(): unknown
  /** Sends the customer where they pay: by a card, or by the picture of a code. */
  sendLink(address: string): unknown
  sendCode(address: string): unknown
  /** Sends them to the agency's own page for payments. */
  sendPayPage(): unknown
  openWeb(address: string): void
  /** Opens a page where photos are added to those that there are. */
  openPhotos(route: string, query: Record<string, string>): void
  /** Asks where the electronic policy goes, and has it sent. */
  askForMail(): void
  reload(): unknown
  back(): void
}

/** In Beijing the payment page does without a signature. `elsewhere` comes before it in other cities. */
export const payAfter =
  (elsewhere: PolicyStep['run']): PolicyStep['run'] =>
  (policy, desk) =>
    sameCode(policy.policyCar.cityCode, beijing) ? desk.openPayment() : elsewhere(policy, desk)

export const signToPay = payAfter((_, desk) => desk.sign())
