import { sumMoney } from '../money'
import type { Covers } from './quote'

/** What the agent gives back to a customer: shares of both premiums, in percent. */
export interface Discount {
  motor: string
  mtpl: string
  /** The agent pays value-added tax on it. */
  isTaxed: boolean
}

const valueAddedTax = 1.06

/** The discount, and what the customer pays then. */
export function discounted({ sumPremium, motorPremium, mtplPremium }: Covers, { motor, mtpl, isTaxed }: Discount) {
  const share = (premium: Covers['sumPremium'], percent: string) =>
    (Number(premium ?? 0) * (Number(percent) || 0)) / 100
  const given = (share(motorPremium, motor) + share(mtplPremium, mtpl)) / (isTaxed ? valueAddedTax : 1)
  const discount = sumMoney([given.toFixed(6)])
  return { discount, price: sumMoney([sumPremium], [discount]) }
}
