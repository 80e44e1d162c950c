import type { Amount } from '../money'
import { productRule } from '../productRules'
import { isOn } from './choices'
import type { Product, RiskItem } from './product'

/** What is paid. Where the agent entered the premium, the service's own total counts the cover that it buys. */
export const payableTotal = ({ computeResult, computeResult2 }: Product): Amount => computeResult2 ?? computeResult

/** The total that the agent sees. */
export const shownTotal = (product: Product): Amount =>
  productRule(product.id).totalIsCover ? product.computeResult : payableTotal(product)

/** What the taken risks cost, one by one. */
export function premiumDetails({ mainRisk, additionalRiskList = [] }: Product) {
  const row = ({ riskName }: RiskItem, amount: Amount) => ({ riskName, amount })
  const taken = additionalRiskList.filter((rider) => isOn(rider.insured))
  const riders = taken.map((rider) => row(rider, rider.premium))
  if (!mainRisk) return riders
  const typesPremium = mainRisk.countName?.includes('保费')
  return [row(mainRisk, typesPremium ? mainRisk.amount : mainRisk.premium), ...riders]
}
