import type { Code } from '../codes'
import type { QuoteForm } from './quoteForm'
import type { QuoteRow } from './quotes'

/** A quoted order as the platform details it, as far as it is told to the customer. */
export interface QuotedOrder extends Pick<QuoteForm, 'carInfo' | 'ownerInfo' | 'applicantInfo' | 'insuredInfo'> {
  orderId: Code
  bizInfo?: Partial<Pick<QuoteRow, 'supplierName'>>
  totalPremium: Code
  ciPremium?: Code
  biPremium?: Code
  carshipTax?: Code
  /** Of what else than the car is insured. */
  fcPremium?: Code
  ciBeginDate?: string
  biBeginDate?: string
  coverageList?: { coverageCode?: Code; coverageName: string; insuredAmount?: Code; insuredPremium?: Code }[]
  productPlanList?: { planName: string; insuredNum: Code; insuredPremium?: Code }[]
  exInfoList?: QuoteRow['policyExtInfo']
}

const parts = [
  { name: '交强险', field: 'ciPremium' },
  { name: '商业险', field: 'biPremium' },
  { name: '车船税', field: 'carshipTax' },
  { name: '非车险', field: 'fcPremium' },
] as const

type PremiumField = (typeof parts)[number]['field']

/** What the agent earns with an order: so many percent of each part of its premium, and a reward in yuan. */
export interface Commission {
  order: QuotedOrder
  rates: Record<PremiumField, Code>
  reward: string
}

/** Rates count for the premium without its tax, or for the whole. */
export type Basis = 'net' | 'full'
export const taxFactor = 1.06

const isThere = (amount: Code) => Boolean(amount) && Number(amount) !== 0

/** What the premium consists of. Few orders insure something else than the car. */
export const premiumsOf = (order: QuotedOrder) =>
  parts
    .map((part) => ({ ...part, premium: isThere(order[part.field]) ? order[part.field] : '0.00' }))
    .filter(({ field }) => field !== 'fcPremium' || isThere(order.fcPremium))

/**
 * To the nearest cent, halves upward; what is no number is 0. Reckoned in doubles, as the agency does it, and therefore
 * not like other money: 1.90 at 15 % are 0.28.
 */
export const toCent = (amount: unknown) => Math.round(100 * Number(amount ?? 0)) / 100 || 0

/** The points for each part of the premium, and in the end the reward. Those for the whole premium aren't rounded yet. */
export function pointsOf({ order, rates, reward }: Commission, basis: Basis) {
  const points = premiumsOf(order).map(({ name, field, premium }) => {
    const whole = Number(premium) * (0.01 * (Number(rates[field]) || 0))
    return { name, points: basis === 'net' ? toCent(whole / taxFactor) : whole }
  })
  return [...points, { name: '附加奖励', points: Number(reward) || 0 }]
}

export const totalPoints = (lines: ReturnType<typeof pointsOf>) =>
  toCent(lines.reduce((sum, { points }) => sum + 100 * points, 0) / 100)
