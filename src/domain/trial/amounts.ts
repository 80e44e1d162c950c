import { sameCode } from '../codes'
import type { Amount } from '../money'
import { productRule } from '../productRules'
import { insurerRule } from '@/insurers'
import { amountType, type Product, type RiskItem } from './product'
import { isChosen } from './choices'

/**
 * Who checks: the trial panel knows one more minimum than the pages around it, and the panel of the proposal books
 * goes by the risk's own bounds alone.
 */
export type Checker = 'page' | 'panel' | 'proposal'

const missing = (amount: Amount) => amount === undefined || amount === null || amount === ''

/** The least amount that the product's choices ask for, whatever the risk says. */
function raisedMinimum(product: Product, checker: Checker) {
  const { minimum } = productRule(product.id)
  if (!minimum || checker === 'proposal' || (minimum.panelOnly && checker !== 'panel')) return undefined
  return isChosen(product.mainRisk, minimum.parameter, minimum.option) ? minimum.amount : undefined
}

/** Why the risk's amount can't be priced; empty when it can. Without a step no amount fits. */
export function amountFault(product: Product, risk: RiskItem, checker: Checker = 'page'): string {
  const { amount, maxAmount, rangeAmountMultiple: step } = risk
  const minimum = raisedMinimum(product, checker) ?? risk.minAmount
  const amountName = sameCode(risk.amountType, amountType.shares) ? '份数' : (risk.countName ?? '')
  const fault = (text: string) => `${risk.riskName}${amountName}${text}`

  if (!/^[1-9]\d*$/.test(String(amount))) return fault('填写仅支持正整数')
  const tooLow = !missing(minimum) && Number(amount) < Number(minimum)
  const tooHigh = !missing(maxAmount) && Number(amount) > Number(maxAmount)
  const offStep = Number(amount) % Number(step) !== 0

  if (checker !== 'proposal' && insurerRule(product.insOrganCodeId).minimumOnly) {
    if (tooLow) return fault(`必须大于等于${minimum},且为1000的整数倍`)
    return offStep ? fault(`必须为${step ?? 0}的整数倍`) : ''
  }
  if (tooLow || tooHigh) {
    const tellsMinimumOnly = checker !== 'proposal' && productRule(product.id).tellsMinimumOnly
    const most = missing(maxAmount) || tellsMinimumOnly ? [] : [`超过${maxAmount}`]
    const least = missing(minimum) ? [] : [`少于${minimum}`]
    return fault(`不得${[...most, ...least].join('或')}`)
  }
  return offStep ? fault(`只能是${step ?? 0}倍数`) : ''
}

const isTyped = ({ amountType: type }: RiskItem) =>
  sameCode(type, amountType.typed) || sameCode(type, amountType.shares)

/**
 * Puts right what a trial is about to be asked with: a failing amount becomes the least one. The riders are looked at
 * only when the main risk was fine. Gives what was wrong.
 */
export function correctAmounts(product: Product, checker: Checker = 'page'): string[] {
  const { mainRisk, additionalRiskList = [] } = product
  if (!mainRisk) return []
  const fault = isTyped(mainRisk) && amountFault(product, mainRisk, checker)
  if (fault) {
    mainRisk.amount = raisedMinimum(product, checker) ?? mainRisk.minAmount
    return [fault]
  }

  // A rider counts as taken here only by the number, not by the text.
  const taken = additionalRiskList.filter((rider) => rider.insured === 1 && isTyped(rider))
  return taken.flatMap((rider) => {
    const fault = amountFault(product, rider, checker)
    if (fault) rider.amount = rider.minAmount
    return fault || []
  })
}
