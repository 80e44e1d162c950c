import type { Code } from '../codes'
import type { Amount } from '../money'

/** A row of the order lists: an application, or the policy that it has become. */
export interface Order {
  id: string
  /** The insurer's code. */
  insCode?: Code
  /** Whose books the row is from: 2 the agency's applications, 1 its policies, anything else a partner's. */
  ledgerType?: Code
  /** 1: the policy is issued. */
  policyType?: Code
  /** How far the application has come. */
  insuredStatus?: Code
  /** What the insurer says of it. */
  channelStatus?: Code
  remark?: string

  prodName?: string
  /** The number of the application, and that of the policy. */
  insuredCode?: string
  insuredContNo?: string
  appntName?: string
  /** Empty when the applicant is insured. */
  insuredName?: string
  /** Date and time of the application. */
  makeDate?: string

  productId?: string
  premium?: Amount
  totalPrem?: Amount
  clientData?: string
  healthType?: Code
  /** The id of a group policy. */
  insuredId?: string
  /** Insurer 8021: 7 lets the customer withdraw on its site; which documents it wants, 0, 1 or 2. */
  serialno?: Code
  seqNo?: Code
  /** Addresses of the policy, and of the insurer's page that takes the premium. */
  insuredTwomessage?: string
  electInsure?: string
  insuredThreemessage?: string
  /** The list of a single insurer that the row stands in. */
  channel?: string
}
