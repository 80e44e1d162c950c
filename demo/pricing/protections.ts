import { inTenThousands, readDecimal, writeDecimal } from '../../src/domain/money.ts'
import type { RiskProtection } from '../../src/domain/trial/product.ts'
import { multiply } from './premium.ts'
import type { Line } from './trial.ts'

/** What a taken risk pays, in the amounts that are chosen. */
export function protectionsOf({ risk, item }: Line): RiskProtection[] {
  return (risk.protections ?? []).map(({ title, pays = '', text = '' }) => ({
    title,
    shortTitle: typeof pays === 'number' ? inWords(multiply([item.amount, pays])) : pays,
    description: text && `<p>${text}</p>`,
  }))
}

const inWords = (money: string) =>
  Number(money) < 10000 ? `${Number(money)}元` : `${writeDecimal(inTenThousands(readDecimal(money)!))}万元`
