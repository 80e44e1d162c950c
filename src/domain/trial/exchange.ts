import { sumMoney } from '../money'
import { productRule } from '../productRules'
import { completeParameters, barRiders, chosenOption, parametersOf, paysAtOnce, showChoices } from './choices'
import type { PricedProduct, Product, TrialReply } from './product'

/** What the service is asked with. The first trial leaves everything to its defaults. */
export function firstRequest({ id, initDate }: Product) {
  return { productId: id, ...(initDate && { birthday: initDate }) }
}

export function trialRequest({ id, birthday, insureBirthday, mainRisk, additionalRiskList }: Product) {
  return { productId: id, birthday, mainRisk, additionalRiskList, ...(insureBirthday && { insureBirthday }) }
}

/** The reply as the pages read it; nothing when it holds no price. Of what there isn't, the service may send no list. */
export function readReply(reply: TrialReply | null | undefined): TrialReply | undefined {
  const priced = reply?.productRateVO
  if (!priced?.mainRisk) return undefined
  completeParameters(priced)
  return { ...reply, productRateVO: { ...priced, additionalRiskList: priced.additionalRiskList ?? [] } }
}

/** What is to be paid in all. */
export const totalIn = (id: string, { mainRisk, computeResult }: PricedProduct) =>
  productRule(id).totalIsMainPremium ? mainRisk.premium : computeResult

/** A premium below what the chosen option asks for: raises the minimum, so that the next trial puts it right. */
function annuityFault(product: Product, { mainRisk }: PricedProduct) {
  const rule = productRule(product.id).minimumByOption
  const parameter = parametersOf(mainRisk).find(({ id }) => id === rule?.parameter)
  const option = parameter && chosenOption(parameter)
  const minimum = option && rule?.amounts[option.id]
  if (!minimum || Number(mainRisk.amount) >= minimum) return ''
  mainRisk.minAmount = minimum
  return `${rule.productName}${parameter.name}选择为${option.name}时，保费最少输入${minimum}`
}

/**
 * Takes a trial's outcome over into the product, whose risks are replaced: the agent's choices live on only as the
 * service returned them. `computeTip` stops the sale while it isn't empty; `dialog` is to be acknowledged.
 */
export function applyReply(product: Product, { productRateVO: priced, ...reply }: TrialReply) {
  const { mainRisk, additionalRiskList } = priced
  if (paysAtOnce(product.prodSort, mainRisk)) barRiders(additionalRiskList)
  const dialog = annuityFault(product, priced)

  Object.assign(product, {
    productId: priced.productId,
    mainRisk,
    additionalRiskList,
    birthday: priced.birthday,
    insureBirthday: priced.insureBirthday,
    minInsureBirthday: priced.minInsureBirthday,
    maxInsureBirthday: priced.maxInsureBirthday,
    showInsureFlag: priced.showInsureFlag,
    riskClauses: reply.riskClauses,
    riskProtections: reply.riskProtections,
    computeResult: totalIn(product.id, priced),
    minBirthday: priced.minBirthday || product.minBirthday,
    maxBirthday: priced.maxBirthday || product.maxBirthday,
  })
  product.computeResult2 = mainRisk.countName?.includes('保费')
    ? sumMoney([product.computeResult, mainRisk.amount], [mainRisk.premium])
    : undefined
  showChoices(product)
  return { computeTip: dialog || reply.validateMsg || '', dialog }
}
