import { sameCode, type Code } from '../../../src/domain/codes.ts'
import type { Amount } from '../../../src/domain/money.ts'
import { parameterType, type RiskItem } from '../../../src/domain/trial/product.ts'
import { optionIds, parameterId } from './ids.ts'
import type { TrialRequest } from './trial.ts'
import type { AmountRule, Choice, Rider, Tariff } from './tariff.ts'

/** A risk as it was chosen. */
export interface Chosen {
  risk: Rider
  taken: boolean
  amount: Amount
  /** The upper bound of the amount. */
  most: number
  /** The chosen options by the names of their parameters; an empty text: none fits. */
  options: Record<string, string>
}

/** What is known of the insured, and chooses by itself. */
interface Insured {
  age: number
  /** The occupation class, once an application knows it. */
  classLevel: Code
}

/** Reads the choices; what wasn't sent is as usual. The main risk comes first. */
export function readChoices({ main, riders = [] }: Tariff, request: TrialRequest, age: number): Chosen[] {
  const insured = { age, classLevel: request.realJobLevel }
  const mainRisk = readRisk(main, request.mainRisk, insured)
  return [
    { ...mainRisk, taken: true },
    ...riders.map((risk) => {
      const sent = request.additionalRiskList?.find(({ riskCode }) => riskCode === risk.code)
      const rider = readRisk(risk, sent, insured)
      const taken = rider.taken && !(risk.lasting === 'X' && paysAtOnce(mainRisk))
      return { ...rider, taken, most: risk.withinMain ? Math.min(rider.most, Number(mainRisk.amount)) : rider.most }
    }),
  ]
}

function readRisk(risk: Rider, sent: RiskItem | undefined, insured: Insured): Chosen {
  const { amount, choices = [] } = risk
  return {
    risk,
    taken: risk.mandatory || (sent ? sameCode(sent.insured, 1) : (risk.taken ?? false)),
    amount: sent?.amount ?? amount?.usual,
    most: amount ? mostAt(insured.age, amount) : 0,
    options: Object.fromEntries(choices.map((choice) => [choice.name, readOption(risk, choice, sent, insured)])),
  }
}

function mostAt(age: number, { most, mostFromAge = {} }: AmountRule) {
  return Object.entries(mostFromAge).findLast(([from]) => Number(from) <= age)?.[1] ?? most
}

function readOption(risk: Rider, choice: Choice, sent: RiskItem | undefined, insured: Insured) {
  const names = Object.keys(choice.options)
  const ids = optionIds(risk, choice)
  const parameter = sent?.parameterList?.find(({ id }) => id === parameterId(risk, choice))
  const sentId = parameter?.optionList.findLast(({ checked }) => sameCode(checked, 1))?.id
  return fittingOption(choice, names, insured) ?? names.find((name) => ids[name] === sentId) ?? choice.usual ?? names[0]
}

/** Age ranges and occupation classes follow the insured. */
function fittingOption({ name, type }: Choice, options: string[], { age, classLevel }: Insured) {
  const known = name === '年龄' ? age : type === parameterType.occupationClass ? classLevel : undefined
  return known === undefined ? undefined : (options.find((option) => holds(option, Number(known))) ?? '')
}

/** Whether a range such as "1-3类", "18-40" or "4类" holds the number. */
function holds(range: string, number: number) {
  const [from, to = from] = range.match(/\d+/g)!.map(Number)
  return from <= number && number <= to
}

/** With everything paid, nothing is left to renew. */
const paysAtOnce = ({ options }: Chosen) => Object.values(options).some((name) => /^(趸交|一次交清)$/.test(name))

export const paysMonthly = ({ options }: Chosen) => Object.values(options).includes('1-月交')
