import type { Code } from '../codes'
import { fact } from '../facts/fact'
import { namedStates, stateFrom, type Summary } from '../facts/summary'

/** A policy as the list of them has it. */
export interface PolicyRow {
  id: string
  licenseNo?: string
  moldName?: string
  channelCode?: string
  /** The applicant. */
  insuredName?: string
  startTimeMtpl?: string
  startTimeMotor?: string
  policyStatus?: Code
  updateTime?: string
}

export const policyStates = namedStates({
  waiting: '1 人核中 | 2 待支付 | 7 待核保',
  good: '3 出单成功',
  plain: '4 取消支付 | 5 取消出单',
  failed: '6 出单失败',
})

export const underwritingResults = namedStates({
  failed: '0 核保失败',
  good: '1 自动核保',
  waiting: '2 人工核保 | 8 初始化 | 9 待核保',
})

/** When the first of the covers begins. */
const startOf = ({ startTimeMtpl, startTimeMotor }: PolicyRow) =>
  [startTimeMtpl, startTimeMotor].filter(Boolean).sort()[0]

export const policySummary = (row: PolicyRow, insurer: string, agentName: string): Summary => ({
  title: row.licenseNo ?? '',
  state: stateFrom(policyStates, row.policyStatus),
  figures: [fact('起保时间', startOf(row))],
  facts: [
    fact('投保人', row.insuredName),
    fact('保险公司', insurer),
    fact('品牌型号', row.moldName),
    fact('出单时间', row.updateTime),
    fact('业务员', agentName),
  ],
})
