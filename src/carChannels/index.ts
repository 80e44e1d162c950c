import type { Code, NamedCode } from '@/domain/codes'
import { usualPhotos } from '@/domain/directCars/codes'
import type { CoverVariant } from '@/domain/directCars/covers'
import type { LicenceNeeds } from '@/domain/directCars/licence'
import { usualSearch, type CarRequest, type ModelSearch } from '@/domain/directCars/models'
import type { OlderRoad } from '@/domain/directCars/older'
import type { PersonNeeds } from '@/domain/directCars/persons'
import type { DirectQuote } from '@/domain/directCars/quote'
import { signToPay, type PolicyStep } from '@/domain/directCars/policy'
import type { Road } from '@/domain/directCars/underwriting'

/**
 * What an insurer to whom cars are offered directly wants otherwise: `<its channel code>.ts` beside this file says it.
 * What it doesn't say is as usual. What some do with the photos for their underwriters stands where only the pages for
 * them load it: `pages/mine/carPhotos/insurers.ts`.
 */
export interface CarChannel {
  /** The quote takes place on web pages: the agency's own, or those of a partner, whose address is asked for. */
  web?: 'agency' | { address: string; clause?: Clause }
  /** It has offices of its own, by city, where quotes are made. */
  salesCity?: string
  /** What is asked of the car's licence. */
  licence: LicenceNeeds
  /** How its own model of the car is found. */
  models: ModelSearch
  covers: CoverVariant
  /** Whether the car was inspected has to be told. */
  asksInspection?: boolean
  /**
   * It prices the covers before it knows the persons: what it is asked then. That takes the whole model, which is chosen
   * for every quote, and a displacement that the agent can correct.
   */
  price?: (quote: DirectQuote) => CarRequest
  /** The compulsory cover begins at midnight, whatever the hour at which last year's ends. */
  startsAtMidnight?: boolean
  /** Who is asked for the quote. */
  quotePath: string
  persons: PersonNeeds
  /** What its offers say of the car besides is of no use to the agent. */
  hidesCarNote?: boolean
  /** What the older pages ask, and where they lead. */
  older: OlderRoad
  /** How an offer is underwritten: `usualRoad`, or its own. Without it that isn't possible. */
  underwrite?: Road
  /** What is photographed for its underwriters. */
  photos: readonly NamedCode[]
  /** What can be done with the photos of a policy. */
  policyPhotos: 'none' | 'shown' | 'removable' | 'editable'
  /** What its underwriters were shown of a car is kept with the customer. */
  keepsPhotos?: boolean
  /** Which ways to pay it takes: 1 WeChat, 2 bank card, 3 Alipay. */
  payMethods: string[]
  /** Who pays types a code that the applicant got by SMS. "at once": it is sent when the payment begins, if need be. */
  asksPaymentCode?: boolean | 'at once'
  /** Underwriting makes the policy: an offer that has passed can be paid as it is. */
  paysOffers?: boolean
  /** The payment makes it: an offer that has passed waits for that. */
  issuesOnPayment?: boolean
  /** Its own gateway sends the codes, and tells where to pay. */
  payGateway?: string
  /** Whatever they pay with, customers do so on its web page. */
  paysOnWeb?: boolean
  /** How a policy gets from its page to its payment. */
  payPolicy: PolicyStep['run']
  /** Where it tells whether a policy is paid. */
  paymentState?: string
  /** What else can be done about its policies. */
  policySteps: PolicyStep[]
}

/** Read before the agent goes on to a partner. */
export interface Clause {
  insurer: string
  document: string
}

const usual: CarChannel = {
  licence: {},
  models: usualSearch,
  covers: {},
  quotePath: '/quote/postPrice',
  persons: {},
  older: {},
  photos: usualPhotos,
  policyPhotos: 'editable',
  payMethods: ['1', '2', '3'],
  payPolicy: signToPay,
  policySteps: [],
}

const files = import.meta.glob<Partial<CarChannel>>('./[0-9]*.ts', { eager: true, import: 'default' })

/** By the insurer's channel code. One without a file is as usual. */
export const carChannel = (code: Code): CarChannel => ({ ...usual, ...files[`./${code}.ts`] })
