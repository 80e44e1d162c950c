import { fact, price } from '../facts/fact'
import type { Summary } from '../facts/summary'
import type { Order } from './order'
import { informationOf, meaningOf, stateOf, type StateWording, type States } from './states'

/** Says which order a question is about. */
export const productAndCustomer = ({ prodName, appntName }: Order) => [prodName, appntName].filter(Boolean).join('\n')

/** An order as the lists show it. */
export function orderSummary(order: Order, wording: StateWording, states?: States): Summary {
  const { prodName = '', insuredCode, insuredContNo } = order
  const state = stateOf(order, wording, states)
  const information = informationOf(order, wording)
  return {
    title: prodName,
    state: { text: state, meaning: meaningOf(order, wording) },
    figures: [price('保费', order.premium), fact('投保时间', order.makeDate)],
    facts: [
      fact('投保人', order.appntName),
      fact('被保人', order.insuredName || '同投保人'),
      fact('保单信息', information === state ? '' : information),
      insuredCode ? fact('投保单号', insuredCode, 'code') : fact('投保单号', '待生成'),
      fact('保单号', insuredContNo, 'code'),
    ],
  }
}
