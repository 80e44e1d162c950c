import { sameCode } from '../codes'
import { typedAmount, type Amount } from '../money'
import { settleBasicPart } from './basicPart'
import { barRiders, choose, chooseAt, isChosen, isOn, isSinglePayment, showChoices } from './choices'
import { followClass } from './occupation'
import { controlOf } from './layout'
import { modes, ridersOf, ruleOf, whenAmountsFit, type Panel, type Step } from './panel'
import { parameterType, type RiskItem, type RiskParameter } from './product'
import { changeSocialSecurity, mirrorTwin } from './riders'

/** An amount as the agent has typed it; what is wrong with it is put right before the trial. */
export function typeAmount(risk: RiskItem, amount: Amount): Step[] {
  risk.amount = typeof amount === 'string' ? typedAmount(amount) : amount
  return [['trial']]
}

/** An amount picked from those on offer. */
export function pickAmount(panel: Panel, risk: RiskItem, position: number): Step[] {
  risk.amount = risk.fixedAmountList?.[position]
  if (risk !== panel.product.mainRisk) risk.coverageIndex = position
  return [['trial']]
}

/** One step more or less; a bound is put right before the trial. */
export function stepAmount(risk: RiskItem, steps: 1 | -1): Step[] {
  risk.amount = (Number(risk.amount) || 0) + steps * (Number(risk.rangeAmountMultiple) || 0)
  return [['trial']]
}

/** The agent's choice of an option. What comes before the amounts are checked stays when they are wrong. */
export function changeParameter(panel: Panel, risk: RiskItem, parameter: RiskParameter, position: number): Step[] {
  const isPair = controlOf(panel, risk, parameter) === 'pair'
  if (risk !== panel.product.mainRisk) return changeOfRider(panel, risk, parameter, position, isPair)
  return isPair ? tapOfMain(panel, parameter, position) : pickOfMain(panel, parameter, position)
}

const isOf = (type: number, parameter: RiskParameter) => sameCode(parameter.type, type)

/** A pair shows its marks: the position of its list stays where it was. */
const mark = (parameter: RiskParameter, position: number) => choose(parameter, (_, index) => index === position)

function pickOfMain(panel: Panel, parameter: RiskParameter, position: number) {
  const { product } = panel
  followClass(product, parameter, position)
  const paysOnce = isOf(parameterType.paymentPeriod, parameter) && isSinglePayment(parameter.optionList[position])
  if (paysOnce && sameCode(product.prodSort, 2)) barRiders(ridersOf(product))
  const steps = whenAmountsFit(panel, () => {
    chooseAt(parameter, position)
    settleBasicPart(panel)
    return [...advice(panel, parameter), ['trial']]
  })
  showChoices(product)
  return steps
}

function tapOfMain(panel: Panel, parameter: RiskParameter, position: number): Step[] {
  const ofCustomer = isOf(parameterType.customerKind, parameter)
  if (ofCustomer && isOn(parameter.optionList[position].checked)) return []
  const spreads = modes[panel.mode].spreadsSocialSecurity && isOf(parameterType.socialSecurity, parameter)
  const steps = spreads ? changeSocialSecurity(panel, position) : []
  followClass(panel.product, parameter, position)
  if (ofCustomer) steps.push(...customerExplanation(panel, position))
  const choice = whenAmountsFit(panel, () => {
    mark(parameter, position)
    return [...advice(panel, parameter), ['trial', parameter.type]]
  })
  return [...steps, ...choice]
}

function changeOfRider(panel: Panel, rider: RiskItem, parameter: RiskParameter, position: number, isPair: boolean) {
  const spreads = isPair && isOf(parameterType.socialSecurity, parameter)
  const steps = spreads ? changeSocialSecurity(panel, position) : []
  followClass(panel.product, parameter, position)
  if (isPair) mirrorTwin(panel, rider, parameter, position)
  const choice = whenAmountsFit(panel, () => {
    if (isPair) mark(parameter, position)
    else chooseAt(parameter, position)
    return [['trial']]
  })
  return [...steps, ...choice]
}

const explanations = [
  '您确认被保险人本次以老客户身份投保本险种，本险种将无等待期且采用“无等待期”费率，该费率高于“有等待期”费率。',
  '您确认被保险人本次以新客户身份投保本险种，本险种将具有等待期且采用“有等待期”费率，该费率低于“无等待期”费率。',
]

function customerExplanation(panel: Panel, position: number): Step[] {
  const explains = modes[panel.mode].advises || ruleOf(panel).explainsCustomerKind
  return explains ? [['explanation', explanations[position]]] : []
}

function advice(panel: Panel, changed: RiskParameter): Step[] {
  const { when = {}, text = '' } = (modes[panel.mode].advises && ruleOf(panel).advice) || {}
  const fits = Object.entries(when).every(([parameter, options]) =>
    options.some((option) => isChosen(panel.product.mainRisk, parameter, option)),
  )
  return changed.id in when && fits ? [['dialog', text]] : []
}
