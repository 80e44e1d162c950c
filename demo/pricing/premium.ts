import { readDecimal, roundMoney, writeDecimal, type Amount } from '../../src/domain/money.ts'
import { chosenOption, paysMonthly } from '../../src/domain/trial/choices.ts'
import type { RiskItem } from '../../src/domain/trial/product.ts'
import type { Choice, Rider, Risk } from './tariff.ts'

/** A monthly payment as a part of the yearly premium. */
const monthlyPart = 0.088

export function mainPremium(risk: Risk, item: RiskItem, age: number) {
  return asSent(multiply(factorsOf(risk, item, age), risk.amount?.least))
}

/** Riders are paid as often as the main risk. A waiver costs a part of the premium that it waives. */
export function riderPremium(rider: Rider, item: RiskItem, mainRisk: RiskItem, age: number) {
  const { amount, premium, countName } = mainRisk
  const waived = countName?.includes('保费') ? amount : premium
  const more = rider.waiverFor ? waived : paysMonthly(mainRisk) ? monthlyPart : 1
  return asSent(multiply([...factorsOf(rider, item, age), more], rider.amount?.least))
}

function factorsOf({ price, byAge, choices = [] }: Risk, { amount = 1, parameterList = [] }: RiskItem, age: number) {
  const options = choices.map((choice, index) => optionFactor(choice, chosenOption(parameterList[index])?.name))
  return [price, factorAt(age, byAge), amount, ...options]
}

/** How many times the price an option costs; 0 when it isn't sold. */
export const optionFactor = ({ options }: Choice, option = '') => options[option] ?? 0

/** Reads a table of factors by age. */
function factorAt(age: number, byAge: Record<number, number> = { 0: 1 }) {
  const points = Object.entries(byAge).map(([age, factor]) => [Number(age), factor])
  const next = points.findIndex(([from]) => from > age)
  if (next <= 0) return points.at(next)![1]
  const [[from, low], [to, high]] = points.slice(next - 1, next + 1)
  return Number((low + ((high - low) * (age - from)) / (to - from)).toFixed(3))
}

/** Multiplies exactly, and rounds the quotient once. */
export function multiply(factors: Amount[], divisor = 1) {
  const decimals = factors.map((factor) => readDecimal(factor)!)
  const spare = 6
  const digits = decimals.reduce((product, { digits }) => product * digits, 10n ** BigInt(spare))
  const places = decimals.reduce((sum, { places }) => sum + places, spare)
  return writeDecimal(roundMoney({ digits: digits / BigInt(divisor), places }))
}

/** The services send whole amounts as numbers and others as texts. */
export const asSent = (money: string): Amount => (money.endsWith('.00') ? Number(money) : money)
