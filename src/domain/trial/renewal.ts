import { isTaken, ridersOf } from './panel'
import type { Product, RiskItem } from './product'

/* What the risks of a product mean for the renewal of the policy. */

const isRenewable = (risk: RiskItem | undefined) => risk?.lengthRiskLog === 'X'

const hasRenewableRider = (product: Product) => ridersOf(product).some((rider) => isRenewable(rider) && isTaken(rider))

/** With a long-term rider, taken or not, the agent says what happens when a later premium stays away. */
export const hasLongTermRider = (product: Product) =>
  ridersOf(product).some(({ lengthRiskLog }) => lengthRiskLog === 'L')

/** Whether the agent says if the policy is renewed. */
export const asksRenewal = (product: Product) =>
  hasRenewableRider(product) || (isRenewable(product.mainRisk) && !hasLongTermRider(product))

export const concernsRenewal = (product: Product) => asksRenewal(product) || hasLongTermRider(product)
