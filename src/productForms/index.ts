import type { FormApplication, Insured, PersonPrice } from '@/domain/productForms/application'
import type { Check } from '@/domain/productForms/checks'
import type { Answers, Field } from '@/domain/productForms/fields'
import type { FormReply, NoticeTools, Payment, Resumption } from '@/domain/productForms/submission'
import type { Code } from '@/domain/codes'
import type { Product } from '@/domain/trial/product'

/**
 * What single products ask in an application form of their own. Each form stands in a file beside this one, which gives
 * it for the product as its page has left it: `export default (product): ProductForm => ({ … })`.
 */
export interface ProductForm {
  /** Stands over what is told of the product. */
  title?: string
  /** How long the cover lasts, and what is shown of it. */
  cover: Cover
  /** What else is told of the product, by its title. */
  facts?: Record<string, string>
  applicant: Field[]
  insured: Field[]
  /** The key of the field that tells what an insured person is to the applicant; its first option: the very same. */
  relation?: string
  /** What an insured applicant is asked as well, besides the relation. */
  askedOfApplicant?: string[]
  /** What is wrong with an answer about an insured applicant, where that has words of its own. */
  applicantFault?: (field: Field, answers: Answers, whose: string) => string | undefined
  /** Sections of the form's own, below the persons. Their answers lie in `others` of the application. */
  others?: { title: string; fields: Field[] }[]

  /** How many persons one application insures at most; without it any number. */
  most?: number
  /** The title of the section with the insured persons. */
  insuredTitle?: string
  /** What holds for all insured persons, told above them. */
  insuredFacts?: Record<string, string>
  /** What a person's number stands before, if not 被保人. */
  personTitle?: string
  /** How refusals call the insured person where there is only one. Their premium is told by the total then. */
  onlyPerson?: string
  /** The heirs get the benefit, which the form says. */
  legalBeneficiaries?: true

  /** What counts as the premium of a person: that of the main risk, or else the total. */
  premium?: 'mainRisk'
  /** The price stands in a table of the form's own: what the insured person costs, or why they can't have the cover. */
  tariff?: (application: FormApplication) => { premium: number; fault?: string }
  /** What the answers stand for, plan by plan. */
  benefits?: (answers: Answers) => BenefitTable
  /** The product's page has no price: each person gets a first one here, with the service's defaults. */
  unpriced?: true
  /** Parameters of the main risk, by id, and the field of the insured whose option chooses theirs, by its position. */
  parameters?: Record<string, string>
  /** Makes other choices in a copy of the risks before a person is priced. */
  prepare?: (risks: PersonPrice, person: Insured, application: FormApplication) => void
  /** What is asked of the sum for one person, for two, and so on; the last one holds for more. Shown, never sent. */
  discounts?: string[]

  /** What "提交" looks at, in this order, once everything is read and agreed to. */
  checks: Check[]
  /** The words around the agreements, where they aren't the usual ones. */
  consent?: { sentence: string; ending?: string; withoutClauses?: true }
  /** The health notice is read between the checks and the submission. */
  notice?: {
    /** Something in it applies. Tells whether the application is submitted all the same. */
    concern: (application: FormApplication, tools: NoticeTools) => Promise<boolean>
    /** The insurer's web page ends at a page of the app, where the application that was kept meanwhile goes on. */
    resume?: Resumption
  }
  /** Submitted without being asked whether everything is right. */
  unconfirmed?: true

  /**
   * The agent answers the form's own sections only, under this title. Customers do the rest at the address, which is
   * handed over as a QR code.
   */
  code?: { title: string; address: (application: FormApplication) => string }

  /** The service that takes the application. */
  path: string
  body: (application: FormApplication) => Record<string, unknown>
  /** The service's word on the application, where it isn't `type`: 0 accepts it. */
  verdict?: (reply: FormReply) => Code
  pay: Payment
}

interface Cover {
  /** The days from today on which it can begin, the first one at first. Only one: it can't be changed. */
  from: [first: number, last?: number]
  /** From its first day to its last. */
  days: number
  /** What its lines are called; those that aren't named aren't shown. */
  titles: { start: string; end?: string; term?: string }
  /** Its days are written as "2025-1-1", here and in the request. */
  isUnpadded?: true
  /** The title of its section, where that stands below the persons. */
  below?: string
}

/** Rows of texts under their heads. A row with fewer cells parts the ones above from those below. */
export interface BenefitTable {
  title: string
  heads: string[]
  rows: string[][]
}

/** `query`: what the page was opened with. */
export type FormOf = (product: Product, query?: Record<string, string>) => ProductForm

/** The forms by the routes of their pages: the titles, and the files beside this one. */
const routes: Record<string, { title: string; file: string }> = {
  guorenOnce: { title: '填写投保信息', file: 'vehicleAccident' },
  guorenOnces: { title: '填写投保信息', file: 'groupAccident' },
  '19196c4de9f348bdaea9fa256c043829': { title: '投保', file: 'personalMedical' },
  '98bdd85776ac45cd9ccce521b4e9665d': { title: '填写投保信息', file: 'outpatient' },
  '8b8323d7ce6342d98288e6cd1194c9ac': { title: '填写投保信息', file: 'staffWelfare' },
  b7ac38a5b5344d3ebeee4e851df1bc92: { title: '填写投保信息', file: 'millionMedical' },
  b5752430a97649eea43a1ed51c522a64: { title: '填写投保信息', file: 'wardMedical' },
  '46eb90d8ce7543ebbffd6fcd6d1b8242': { title: '投保', file: 'yearlyIllness' },
  a640229207704a27956391f7025efc16: { title: '填写投保信息', file: 'checkedMedical' },
  '4eb1331d22c949a099a06a80fbd23de2': { title: '投保', file: 'surgery' },
}

const files = import.meta.glob<FormOf>('./*.ts', { import: 'default' })

/** The pages that are such a form. */
export const productFormRoutes = Object.entries(routes).map(([page, { title, file }]) => ({
  route: `/pages/product/${page}`,
  title,
  load: files[`./${file}.ts`],
}))

/** What makes the form of a route. */
export const loadProductForm = (route: string) => productFormRoutes.find((row) => row.route === route)!.load()
