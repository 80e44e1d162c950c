import { insurerRule } from '@/insurers'
import { chooseAt, chosenOption, parametersOf } from './choices'
import { modes, ridersOf, type Panel } from './panel'
import type { RiskItem, RiskParameter } from './product'

/*
 * Some products of the proposal books let the agent choose the basic part alone. It goes with the longest term, any
 * other choice with two riders.
 */

const ruleFor = ({ mode, product }: Panel) =>
  modes[mode].hasBasicPart ? insurerRule(product.insOrganCodeId).basicPart : undefined

const named = ({ product }: Panel, name: string) => parametersOf(product.mainRisk).find((it) => it.name === name)

/** Whether the basic part alone is chosen; nothing for products without that choice. */
function isBasicOnly(panel: Panel): boolean | undefined {
  const rule = ruleFor(panel)
  if (!rule || !named(panel, rule.term)) return undefined
  const parameter = named(panel, rule.parameter)
  return parameter !== undefined && chosenOption(parameter)?.name === rule.option
}

export const isTermFixed = (panel: Panel, parameter: RiskParameter) =>
  isBasicOnly(panel) === true && parameter === named(panel, ruleFor(panel)!.term)

export const isBeyondBasicPart = (panel: Panel, { riskCode }: RiskItem) =>
  ruleFor(panel)?.riders.includes(riskCode) ?? false

export const goesBeyondBasicPart = (panel: Panel) => isBasicOnly(panel) === false

export function settleBasicPart(panel: Panel) {
  const rule = ruleFor(panel)
  if (!rule) return
  const beyond = goesBeyondBasicPart(panel)
  const term = named(panel, rule.term)
  if (term && !beyond) chooseAt(term, term.optionList.length - 1)
  for (const rider of ridersOf(panel.product)) {
    if (isBeyondBasicPart(panel, rider)) rider.insured = beyond ? 1 : 0
  }
}
