import { sameCode } from '../codes'
import { sumMoney, type Amount } from '../money'
import { chosenOption, parametersOf } from '../trial/choices'
import { isTaken } from '../trial/panel'
import { amountType, type Product, type RiskItem } from '../trial/product'

/** A product in a proposal book. */
export interface Entry {
  product: Product
  /** Why there is no price for it as it stands; empty when there is one. */
  tip: string
}

/** What costs and what pays: one member, one scheme, or a whole personal plan. */
export interface Bundle<Item extends Entry = Entry> {
  entries: Item[]
}

/** The first year's premium. */
export function premiumOf({ computeResult, computeResult2 }: Product): Amount {
  return Number(computeResult2) ? computeResult2 : computeResult
}

export const totalOf = (bundles: Bundle[]) =>
  sumMoney(bundles.flatMap(({ entries }) => entries.map(({ product }) => premiumOf(product))))

export interface RiskRow {
  name: string
  premium: string
  /** The cover, or how many shares. */
  amount: string
}

const yuan = (amount: Amount) => `${amount ?? 0}元`

/** What each taken risk costs and covers. */
export function riskRows({
  mainRisk,
  additionalRiskList,
}: Pick<Product, 'mainRisk' | 'additionalRiskList'>): RiskRow[] {
  const riders = (additionalRiskList ?? []).filter(isTaken).map((rider) => rowOf(rider, rider.premium, coverOf(rider)))
  if (!mainRisk) return riders
  const { premium, amount, countName } = mainRisk
  // Where the agent enters the premium, the service gives the cover in its place.
  const entersPremium = countName?.includes('保费')
  return [entersPremium ? rowOf(mainRisk, amount, premium) : rowOf(mainRisk, premium, amount), ...riders]
}

function rowOf(risk: RiskItem, premium: Amount, cover: Amount): RiskRow {
  const inShares = sameCode(risk.amountType, amountType.shares)
  return { name: risk.riskName, premium: yuan(premium), amount: inShares ? `${risk.amount ?? 0}份` : yuan(cover) }
}

const coverOf = (rider: RiskItem): Amount => namedAmount(rider) ?? rider.amount

/** Some riders have no amount of their own but an option that names it. */
export function namedAmount(rider: RiskItem) {
  const parameter = Number(rider.amount) ? undefined : parametersOf(rider).find(({ name }) => name === '保额')
  return parameter && chosenOption(parameter)?.name.replace('元', '')
}
