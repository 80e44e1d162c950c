import { ridersOf, type Panel } from './panel'

/** A field of the application form, as far as the renewal of long-term riders goes. */
export interface RenewalItem {
  label: string
  hOrw?: string
  selIndex?: number
  defValue?: string
  subValue?: string
  optValues: { name: string; label: string }[]
}

/** Which risks ask how the policy is renewed and paid on. */
export interface Renewal {
  renewableRider: boolean
  longTermRider: boolean
  renewableMain: boolean
}

export const renewalOf = ({ product, renewing }: Panel): Renewal => ({
  renewableRider: renewing.includes(true),
  longTermRider: ridersOf(product).some(({ lengthRiskLog }) => lengthRiskLog === 'L'),
  renewableMain: product.mainRisk?.lengthRiskLog === 'X',
})

const asksRenewal = ({ label }: RenewalItem) => label === 'riskRenew' || label === 'RenewFlag'

/**
 * Lets the form's fields follow, and gives whether its renewal section is shown. With `keep`, an answer of a reopened
 * application stays; the section is then only ever opened.
 */
export function followRenewal(items: RenewalItem[], renewal: Renewal, shown = false, keep = false) {
  const { renewableRider, longTermRider, renewableMain } = renewal
  const questions = items.filter(asksRenewal)
  if (keep && questions.some(({ subValue }) => subValue)) return shown || renewableMain

  for (const item of items) if (longTermRider && item.label === 'autoPayFlag') item.hOrw = 'show'
  for (const item of questions) {
    const [first] = item.optValues
    const asked = renewableRider || (renewableMain && !longTermRider)
    item.hOrw = asked ? 'show' : 'hide'
    item.selIndex = asked ? 0 : 1
    item.subValue = asked ? `${first.name}:${first.label}` : ''
    if (renewableRider) item.defValue = first.name
  }
  return renewableRider || longTermRider || renewableMain
}
