import { sameCode } from '../codes'
import { getAge } from '../date'
import { insurerRule } from '@/insurers'
import { choose, chooseAt, isOn, parametersOf } from './choices'
import { isBarred } from './layout'
import { isTaken, modes, ridersOf, ruleOf, whenAmountsFit, type Panel, type Step } from './panel'
import { parameterType, type Product, type RiskItem, type RiskParameter } from './product'

const { occupationClass, socialSecurity } = parameterType

/** A premium waiver. */
export const isWaiver = ({ exemptFlag }: RiskItem) => isOn(exemptFlag)

/** A premium waiver for whoever pays. The others are the insured's own. */
export const coversApplicant = (rider: RiskItem) => isWaiver(rider) && rider.lengthRiskLog === 'L'

export const takenWaivers = (product: Pick<Product, 'additionalRiskList'>) =>
  ridersOf(product).filter((rider) => isTaken(rider) && isWaiver(rider))

/** A tap on a rider in the chooser. */
export function toggleRider(panel: Panel, rider: RiskItem): Step[] {
  const taken = isTaken(rider)
  if (taken && !sameCode(rider.attachType, 2)) return [['refusal', '此险种必须投保']]
  if (!taken && isBarred(panel, rider)) {
    return [['refusal', '缴费期间/交费期间为“趸交”时，不可投保此险种。']]
  }
  return changeRider(panel, rider, !taken)
}

/** Takes a rider or drops it. What comes before the amounts are checked stays when they are wrong. */
export function changeRider(panel: Panel, rider: RiskItem, take: boolean): Step[] {
  offerRivals(panel, rider, take)
  if (isTaken(rider) === take) return []

  if (take && isWaiver(rider)) {
    if (takenWaivers(panel.product).length) return [['dialog', '只可投保一个豁免险']]
    if (coversApplicant(rider) && panel.insuredIsApplicant) return [['dialog', modes[panel.mode].ownWaiver]]
  }

  return whenAmountsFit(panel, () => {
    rider.insured = take ? 1 : 0
    return [['trial', undefined, parametersOf(rider, occupationClass).length > 0]]
  })
}

/** Taking one of two rivals hides the other, dropping one offers both. */
function offerRivals(panel: Panel, rider: RiskItem, take: boolean) {
  const rivals = ruleOf(panel).rivalRiders ?? []
  if (!rivals.includes(rider.riskCode)) return
  for (const rival of ridersOf(panel.product).filter(({ riskCode }) => rivals.includes(riskCode))) {
    if (!take) rival.showFlag = 1
    else if (rival !== rider) rival.showFlag = 0
  }
}

/** Lets every risk follow a choice of social security. A parameter without such an option ends it there. */
export function changeSocialSecurity({ product }: Panel, position: number): Step[] {
  const told: Step = ['socialSecurity', position]
  const follows = (parameter: RiskParameter) => chooseAt(parameter, position)
  const riderFollows = (rider: RiskItem) =>
    parametersOf(rider, socialSecurity).every((parameter) => {
      if (parameter.optionList.length !== 1) return follows(parameter)
      rider.showFlag = position === 1 ? 0 : 1
      if (position === 1) rider.insured = 0
      return true
    })
  const done = parametersOf(product.mainRisk, socialSecurity).every(follows) && ridersOf(product).every(riderFollows)
  return done ? [told, ['trial']] : [told]
}

/** Two riders of one insurer have the same social security. */
export function mirrorTwin({ mode, product }: Panel, rider: RiskItem, changed: RiskParameter, position: number) {
  const twins = insurerRule(product.insOrganCodeId).twinRiders
  const { twinField } = modes[mode]
  if (!twins?.riders.includes(rider.riskCode) || changed[twinField] !== twins[twinField]) return
  for (const twin of ridersOf(product)) {
    if (twin === rider || !twins.riders.includes(twin.riskCode)) continue
    for (const parameter of parametersOf(twin).filter((it) => it[twinField] === twins[twinField])) {
      choose(parameter, (_, index) => index === position)
    }
  }
}

/** The riders' age ranges follow a birthday. Where ranges overlap, both are marked and the later one is shown. */
export function chooseAgeRanges(product: Product, birthday: string, today: string) {
  if (!insurerRule(product.insOrganCodeId).ridersByAge) return
  const age = getAge(birthday, today)
  for (const parameter of ridersOf(product).flatMap((rider) => parametersOf(rider))) {
    if (parameter.name !== '年龄') continue
    choose(parameter, ({ name }) => holdsAge(name, age))
    const last = parameter.optionList.findLastIndex(({ checked }) => isOn(checked))
    if (last >= 0) parameter.selectIndex = last
  }
}

function holdsAge(range: string, age: number) {
  const [, from, to] = /^(\d+)-(\d+)$/.exec(range) ?? []
  return from ? Number(from) <= age && age <= Number(to) : range === String(age)
}
