import { amountType } from '../../../src/domain/trial/product.ts'
import type { Chosen } from './chosen.ts'

/** Why the taken risks can't be sold as they were chosen; empty when they can. */
export function saleFault(chosen: Chosen[]) {
  const faults = chosen
    .filter(({ taken }) => taken)
    .map((it) => optionFault(it) || amountFault(it) || misfit(it, chosen))
  return faults.find(Boolean) ?? ''
}

function optionFault({ risk, options }: Chosen) {
  const unsold = risk.choices?.find((choice) => !choice.options[options[choice.name]])
  if (!unsold) return ''
  const option = options[unsold.name]
  return `${risk.name}不承保${option ? `${unsold.name}为“${option}”` : `该${unsold.name}`}的客户`
}

function amountFault({ risk, amount: sent, most }: Chosen) {
  if (!risk.amount) return ''
  const { name, type, list, least, step } = risk.amount
  const amount = Number(sent)
  const fault = (text: string) => risk.name + name + text
  if (type === amountType.chosen) return list?.includes(amount) ? '' : fault('不在可选范围内')
  if (amount < least) return fault(`不得低于${least}`)
  if (amount > most) return fault(`不得高于${most}`)
  return amount % step ? fault(`须为${step}的整数倍`) : ''
}

/** Why a rider doesn't go with what else is chosen; empty when it does. */
export function misfit({ risk: { name, needs = {}, rival } }: Chosen, [main, ...riders]: Chosen[]) {
  const missing = Object.entries(needs).find(([parameter, option]) => main.options[parameter] !== option)
  if (missing) return `${name}只可与${missing[0]}“${missing[1]}”一同投保`
  const taken = riders.find(({ risk, taken }) => taken && risk.code === rival)
  return taken ? `${name}与${taken.risk.name}不可同时投保` : ''
}
