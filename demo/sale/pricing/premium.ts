import { readDecimal, roundMoney, writeDecimal, type Amount } from '../../../src/domain/money.ts'
import { paysMonthly, type Chosen } from './chosen.ts'

/** A monthly payment as a part of the yearly premium. */
const monthlyPart = 0.088

export function mainPremium(main: Chosen, age: number) {
  return multiply(factorsOf(main, age), main.risk.amount?.least)
}

/** Riders are paid as often as the main risk. A waiver costs a part of the premium that it waives. */
export function riderPremium(rider: Chosen, age: number, main: Chosen, premium: string) {
  const { waiverFor, amount } = rider.risk
  const waived = main.risk.amount?.name === '保费' ? main.amount : premium
  const more = waiverFor ? waived : paysMonthly(main) ? monthlyPart : 1
  return multiply([...factorsOf(rider, age), more], amount?.least)
}

function factorsOf(chosen: Chosen, age: number) {
  const { price, byAge, choices = [] } = chosen.risk
  const options = choices.map(({ name, options }) => options[chosen.options[name]] ?? 0)
  return [price, factorAt(age, byAge), chosen.amount ?? 1, ...options]
}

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
