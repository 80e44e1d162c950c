import type { Code, NamedCode } from '@/domain/codes'

/** Where an insurer's products are sold, if not in the app. */
interface SalesPlace {
  /** On the agency's hosted pages: all of them, all but some, or some only. */
  hosted?: {
    except?: string[]
    only?: string[]
    /** Which the customer opens in the messenger, or which have a share panel of their own. */
    as?: 'shared' | 'shareable'
  }
  /** The insurer's own pages can be shared, too, or are to be opened in the messenger only. */
  ownPages?: 'shareable' | 'shared'
}

/** What an insurer can say of itself in `<its code>/index.ts`: small facts that several places read. */
export interface InsurerRule {
  /** Where its products are sold, if not in the app. */
  salesPlace?: SalesPlace
  /** Amounts have no upper bound, and messages of their own. */
  minimumOnly?: boolean
  /** Its protections are told by the clauses alone. */
  hidesProtections?: boolean
  /** Read before an application: a text, and the folder of the notices that customers get. */
  purchaseTip?: { text: string; folder: string }
  /** Riders ask for an age range, which follows the birthday. */
  ridersByAge?: boolean
  /** Two riders with the same social security: the parameter's name, and its id in the proposal books. */
  twinRiders?: { riders: string[]; name: string; id: string }
  /** In the proposal books one option of a parameter fixes the insured term and drops these riders. */
  basicPart?: { parameter: string; option: string; term: string; riders: string[] }
  /** How many beneficiaries can be named, if not six. */
  beneficiaries?: number
  /** What a beneficiary can be to the insured, unless the applicant receives the benefit. */
  relations?: NamedCode[]
  /** What beneficiaries identify themselves with. */
  idTypes?: NamedCode[]
  /** The nationalities of beneficiaries. */
  nationalities?: NamedCode[]
  /** Beneficiaries tell since when their id is valid. */
  asksIdStart?: boolean
  /** Household registers and birth certificates don't expire: a beneficiary's end is fixed, or nobody is asked for it. */
  familyPapersEnd?: 'fixed' | 'hidden'
  /** Until when the household register of an insured is valid. */
  registerEnd?: 'majority' | 'never'
  /** Up to which age a household register is taken, where being a minor isn't what counts. */
  registerUntil?: number
  /** Household registers are typed in, not photographed. */
  typesRegisters?: boolean
  /** The validity of an id card is counted from its start, not from today. */
  countsIdFromStart?: boolean
  /** An id number, once entered, leaves the end of the id's validity as it is. */
  keepsIdEnd?: boolean
  /** What the insured is at an age that leaves no choice of occupation. */
  presetOccupations?: { from: number; to: number; name: string }[]
  /** Up to which age a premium waiver covers the applicant. */
  oldestWaived?: number
  /** The price depends on the class of the occupation that the form tells. */
  pricesOccupation?: boolean
  /** The premium is paid from the applicant's own account. */
  applicantsAccount?: boolean
  /** Which banks there are depends on how the premium is paid. */
  banksByPayType?: boolean
  /** The id under which the regions of banks are kept, where they aren't those of the product. */
  bankRegions?: string
  /** The bank of later premiums, too, can be copied from the first one. */
  copiesBank?: boolean
  /** What its underwriters object to can't be changed in the application. */
  takesNoRevision?: boolean
  /** An application for its underwriters is signed at once, not after the documents. */
  signsForUnderwriters?: boolean
  /** Customers sign on the agent's phone only. */
  sharesNoSigning?: boolean
  /** A link leads customers straight to the page on which they sign. */
  sharesSigningPage?: boolean
  /** What counts as a sale to the agency's own people, told below that question. */
  ownSales?: string
  /** Its health notice in the app. What it asks stands in `notice.ts`. */
  notice?: {
    title?: string
    /** The products whose notice it is, by id; with "-1" behind it where a premium waiver has a notice of its own. */
    products: string[]
    /** Applicant and insured answer side by side, on a page of its own. */
    isDual?: boolean
  }
}

const files = import.meta.glob<InsurerRule>('./*/index.ts', { eager: true, import: 'default' })

/** By insurer organ code. Read when the app starts: what is long belongs into the other files. */
export const insurerRules = Object.fromEntries(Object.entries(files).map(([path, rule]) => [path.split('/')[1], rule]))

/** An insurer without a folder has nothing to say. */
export const insurerRule = (code: Code): InsurerRule => insurerRules[String(code)] ?? {}
