import { sameCode, type Code } from '../codes'
import type { State } from '../facts/summary'
import type { Order } from './order'

/** Texts by code. */
export type States = Readonly<Record<string, string>>

export const orderStates: States = {
  '-1': '失效',
  0: '待提交',
  1: '核保成功',
  2: '承保中',
  3: '生效待回执',
  4: '生效已回执',
  5: '生效',
  6: '承保中',
  7: '已承保',
  8: '录入完成',
  100: '异常',
  101: '人核中',
}

/* Any other state is bad news. */
const through = ['1', '4', '5', '7']
const underWay = ['0', '2', '3', '6', '8', '101']

/** What most insurers say. */
export const insurerStates: States = {
  0: '已收费承保',
  1: '核保未通过',
  2: '人工核保中',
  3: '收费中',
  4: '收费失败',
  5: '收费成功',
  6: '人核未通过已发通知书',
  7: '保单生效已回执状态',
  8: '其他',
  9: '人工核保通过',
  10: '承保前撤件',
  15: '人核未进核心',
  16: '已下发函件',
  17: '核保成功，待上传影像',
  18: '核保成功，待客户签名',
  19: '人工核保中',
  99: '待付款',
}

/** How an insurer tells the state of its orders. */
export interface StateWording {
  /** What its codes mean, where that isn't as usual. */
  states?: States
  /** It always says more than that the policy is issued, and its remarks always count. */
  isExplicit?: boolean
  /** Its rows are shown by their states, also once the policy is issued. */
  neverIssued?: boolean
}

const issuedState = '已生效'

/** In these states a remark says what is the matter. */
const explained = ['100', '2', '6', '101']

const textOf = (states: States, code: Code, otherwise: string) => states[String(code ?? '')] ?? otherwise

const isIssued = ({ policyType }: Order, { neverIssued }: StateWording) => sameCode(policyType, 1) && !neverIssued

export function stateOf(order: Order, wording: StateWording, states = orderStates) {
  return isIssued(order, wording) ? issuedState : textOf(states, order.insuredStatus, '核保失败')
}

/** Whether that is good news. */
export function meaningOf(order: Order, wording: StateWording): State['meaning'] {
  const code = String(order.insuredStatus ?? '')
  if (isIssued(order, wording) || through.includes(code)) return 'good'
  return underWay.includes(code) ? 'waiting' : 'failed'
}

/** What the insurer says, with its remark. */
export function informationOf(order: Order, wording: StateWording) {
  const { states = insurerStates, isExplicit } = wording
  if (!isExplicit && isIssued(order, wording)) return issuedState
  const { channelStatus, insuredStatus, remark } = order
  const state = textOf(states, channelStatus, '暂无')
  return remark && (isExplicit || explained.includes(String(insuredStatus))) ? `${state};${remark}` : state
}
