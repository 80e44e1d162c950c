import type { Code } from '../codes'
import type { Order } from './order'
import type { Step } from './steps'

/**
 * A button of an order: its text, the states in which it is there, and what it does; a condition if there is more to it.
 *
 * States are written as "1 101 / 17 18": those of the application, then those that the insurer gives it. A side that is
 * empty holds for all, "not 5" for all others; "|" stands between alternatives.
 */
export type OrderButton = readonly [
  text: string,
  states: string,
  step: Step,
  condition?: (order: Order, today: string) => boolean,
]

function hasCode(codes: string, code: Code) {
  const listed = codes.split(' ').filter(Boolean)
  if (!listed.length) return true
  const isListed = listed.includes(String(code ?? ''))
  return listed[0] === 'not' ? !isListed : isListed
}

function isInState({ insuredStatus, channelStatus }: Order, states: string) {
  return states.split('|').some((alternative) => {
    const [own, insurers = ''] = alternative.split('/')
    return hasCode(own, insuredStatus) && hasCode(insurers, channelStatus)
  })
}

/** Those that the order has now. */
export const buttonsFor = (order: Order, buttons: readonly OrderButton[], today: string) =>
  buttons.filter(([, states, , condition]) => isInState(order, states) && (condition?.(order, today) ?? true))
