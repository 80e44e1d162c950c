import { sameCode, type Code } from '../codes'
import { readDecimal, sumMoney, type Amount } from '../money'
import { productRule } from '../productRules'
import { isChosen, isOn, parametersOf } from '../trial/choices'
import { isTaken } from '../trial/panel'
import { amountType, type PricedProduct, type Product, type RiskItem, type RiskParameter } from '../trial/product'
import { fact, type Fact, type FactGroup } from './fact'

/** A rider whose cover has no amount. */
const withoutAmount = 'c530759105bf4491b039f4415f47ea30'

/** A missing flag hides amounts, an empty one doesn't. */
const showsAmounts = (isShowAmount: Code) => isShowAmount === '' || sameCode(isShowAmount, 0)

const isNothing = (amount: Amount) => !readDecimal(amount)?.digits

/** Options are named "10-10年": what comes first is for the insurer. */
function chosenName({ optionList }: RiskParameter) {
  const name = optionList?.findLast(({ checked }) => isOn(checked))?.name ?? '未知'
  return name.split('-')[1] ?? name
}

const parameterFacts = (parameters: RiskParameter[]) =>
  parameters.map((parameter) => fact(parameter.name, chosenName(parameter)))

const yuan = (caption: string, amount: Amount) => (isNothing(amount) ? [] : [fact(caption, `${amount}元`)])
const shares = ({ amount }: RiskItem) => fact('份数', `${amount ?? ''}份`)

/** Where the agent enters the premium, the price is the cover that it buys. */
function pricedCaption({ relatedParameters, countName }: RiskItem) {
  const isCover = relatedParameters ? relatedParameters === 'E' : countName === '保费'
  return isCover ? '保额' : '保费'
}

function mainFacts(productId: string, risk: RiskItem, withAmounts: boolean): FactGroup {
  const { needless } = productRule(productId)
  const isNeedless = ({ id }: RiskParameter) =>
    id === needless?.parameter && isChosen(risk, needless.when.parameter, needless.when.option)
  const amounts = () => [
    ...(sameCode(risk.amountType, amountType.shares) ? [shares(risk)] : yuan(risk.countName ?? '保额', risk.amount)),
    ...yuan(pricedCaption(risk), risk.premium),
  ]
  const parameters = parametersOf(risk).filter((parameter) => !isNeedless(parameter))
  return { title: risk.riskName, facts: [...parameterFacts(parameters), ...(withAmounts ? amounts() : [])] }
}

function riderCover(rider: RiskItem): Fact[] {
  if (sameCode(rider.amountType, amountType.shares)) return [shares(rider)]
  const hasAmount = [amountType.chosen, amountType.typed].some((type) => sameCode(rider.amountType, type))
  return hasAmount ? yuan('保额', rider.amount) : []
}

function riderFacts(rider: RiskItem, withAmounts: boolean): FactGroup {
  const premium = withAmounts ? yuan('保费', rider.premium) : []
  const cover = withAmounts ? riderCover(rider) : []
  const shownCover = rider.riskId === withoutAmount ? [fact('保额', '-----')] : cover
  return { title: rider.riskName, facts: [...parameterFacts(parametersOf(rider)), ...premium, ...shownCover] }
}

/** The main risk and the riders that are taken, with their choices and prices. */
export function riskFacts(
  productId: string,
  { mainRisk, additionalRiskList }: Partial<PricedProduct>,
  isShowAmount: Code,
): FactGroup[] {
  const withAmounts = showsAmounts(isShowAmount)
  const riders = (additionalRiskList ?? []).filter(isTaken)
  return [
    ...(mainRisk ? [mainFacts(productId, mainRisk, withAmounts)] : []),
    ...riders.map((rider) => riderFacts(rider, withAmounts)),
  ]
}

/** Stored without a second total, it is false. */
type Priced = Partial<PricedProduct> & { computeResult2?: string | boolean }

/** The product as its total is shown of. */
export const totalledProduct = (id: string, { computeResult2, ...priced }: Priced): Product => ({
  ...priced,
  id,
  computeResult2: computeResult2 ? String(computeResult2) : undefined,
})

/** A saved total may hold the cover where the agent entered the premium. */
export function savedProduct(id: string, priced: Priced): Product {
  const { mainRisk, computeResult } = priced
  if (!mainRisk?.countName?.includes('保费')) return totalledProduct(id, priced)
  return totalledProduct(id, {
    ...priced,
    computeResult2: sumMoney([computeResult, mainRisk.amount], [mainRisk.premium]),
  })
}
