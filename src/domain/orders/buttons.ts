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

/** They look at an order or give it up. All others bring it forward. */
const quiet = ['查看', '删除', '撤单', '撤件', '电子保单', '批增', '换人', '查询']

const isQuiet = ([text]: OrderButton) => quiet.includes(text)

/** Those that the order has now, as they are shown: quiet ones first. */
export function buttonsFor(order: Order, buttons: readonly OrderButton[], today: string) {
  const own = buttons.filter(
    ([, states, , condition]) => isInState(order, states) && (condition?.(order, today) ?? true),
  )
  return [...own.filter(isQuiet), ...own.filter((button) => !isQuiet(button))]
}

/** What to do next with an order that has these buttons: of those that bring it forward, the insurer's last. */
export function nextStep(buttons: readonly OrderButton[]): OrderButton | undefined {
  const last = buttons.at(-1)
  return last && !isQuiet(last) ? last : undefined
}
