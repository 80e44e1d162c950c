import { chosenOption } from '../../src/domain/trial/choices.ts'
import { isTaken } from '../../src/domain/trial/panel.ts'
import { amountType, type RiskItem } from '../../src/domain/trial/product.ts'
import { optionFactor } from './premium.ts'
import type { Rider, Risk } from './tariff.ts'
import type { Line } from './trial.ts'

/** Why the taken risks can't be sold as they are chosen; empty when they can. */
export function saleFault(lines: Line[]) {
  const faults = lines
    .filter(({ item }) => isTaken(item))
    .map(({ risk, item }) => riskFault(risk, item) || misfit(risk, lines))
  return faults.find(Boolean) ?? ''
}

function riskFault({ choices = [] }: Risk, item: RiskItem) {
  for (const [index, choice] of choices.entries()) {
    const option = chosenOption(item.parameterList![index])?.name
    if (!optionFactor(choice, option)) return `${item.riskName}不承保该${choice.name}`
  }
  return amountFault(item)
}

function amountFault(item: RiskItem) {
  if (item.amount === undefined) return ''
  const [amount, least, most, step] = [item.amount, item.minAmount, item.maxAmount, item.rangeAmountMultiple].map(
    Number,
  )
  const fault = (text: string) => item.riskName + item.countName + text
  if (item.amountType === amountType.chosen) {
    return item.fixedAmountList!.map(Number).includes(amount) ? '' : fault('不在可选范围内')
  }
  if (amount < least) return fault(`不得低于${least}`)
  if (amount > most) return fault(`不得高于${most}`)
  return amount % step ? fault(`须为${step}的整数倍`) : ''
}

/** Why a rider doesn't go with what else is chosen; empty when it does. */
export function misfit({ name, needs = {}, rival }: Rider, [main, ...riders]: Line[]) {
  for (const parameter of main.item.parameterList!) {
    const needed = needs[parameter.name]
    if (needed && chosenOption(parameter)?.name !== needed) return `${name}只可与${parameter.name}“${needed}”一同投保`
  }
  const taken = riders.find(({ item }) => item.riskCode === rival && isTaken(item))
  return taken ? `${name}与${taken.risk.name}不可同时投保` : ''
}
