import { chosenName, chosenCode, namedCodes, type Code } from './codes'
import { fact, price, yuan, type Fact, type FactGroup } from './facts/fact'
import { namedStates, stateFrom, type Summary } from './facts/summary'

/** A premium of a life policy that falls due. Whatever the service doesn't know is missing. */
export interface Renewal {
  id: string
  riskName?: string
  policyno?: string
  insorganName?: string
  appName?: string
  insName?: string
  policyyear?: Code
  policyMonth?: Code
  /** Days until the premium can no longer be paid; below 0 they are over. */
  gracePeriod?: number
  provinceOrgancode?: string
  cityOrgancode?: string
  countryOrgancode?: string
  status?: Code
  payendyear?: Code
  policyAgentName?: string
  policyAgentCode?: string
  cvalidate?: string
  renewTime?: string
  prem?: Code
  renewPayTime?: string
  actualPrem?: Code
  payMode?: Code
  appPhone?: string
  appBankName?: string
  appBankAccount?: string
  remark?: string
}

const states = namedStates({
  waiting: '01 抽档完毕 | 02 应收核对中 | 03 应收核对完毕 | 04 实收核对中 | 08 二次实收核对中 | 09 二次实收核对完毕',
  good: '05 已实收 | 07 复效',
  failed: '06 失效',
})

export const payModes = namedCodes(
  '1 现金 | 2 转账 | 3 支票 | 4 汇票 | 5 其它缴费频率 | 6 月交 | 7 不定期交 | 8 趸交 | 9 年交',
)

/** How long before its end the lists begin to warn of it, in days. */
const graceNotice = 60

function graceLeft({ gracePeriod }: Renewal): Fact[] {
  if (gracePeriod === undefined || gracePeriod === null || gracePeriod > graceNotice) return []
  return [fact('距保单宽限期', gracePeriod < 0 ? '已过期' : `${gracePeriod}天`)]
}

const stateOf = ({ status }: Renewal) => stateFrom(states, chosenCode(states, status))

/** What the list tells, which may not know how the renewal stands. */
export const renewalSummary = (renewal: Renewal): Summary => ({
  title: renewal.riskName ?? '',
  state: renewal.status ? stateOf(renewal) : undefined,
  figures: [price('应收保费', renewal.prem), fact('应收日期', renewal.renewTime), ...graceLeft(renewal)],
  facts: [
    fact('投保人', renewal.appName),
    fact('投保人联系电话', renewal.appPhone, 'phone'),
    fact('保险公司', renewal.insorganName),
    fact('保单年度', renewal.policyyear || ''),
    fact('保单号', renewal.policyno, 'code'),
  ],
})

/** What the detail begins with. */
export const renewalHead = (renewal: Renewal): Summary => ({ ...renewalSummary(renewal), state: stateOf(renewal) })

/** What more it tells. */
export function renewalSections(renewal: Renewal): FactGroup[] {
  const { provinceOrgancode = '', cityOrgancode = '', countryOrgancode = '' } = renewal
  const { policyAgentName = '', policyAgentCode = '' } = renewal
  const branch = `${provinceOrgancode}/${cityOrgancode}/${countryOrgancode}`
  const agent = `${policyAgentName}(${policyAgentCode})`
  return [
    {
      title: '收费信息',
      facts: [
        fact('实收日期', renewal.renewPayTime),
        fact('实收保费', yuan(renewal.actualPrem)),
        fact('缴费方式', chosenName(payModes, renewal.payMode)),
        fact('转账银行', renewal.appBankName),
        fact('账号', renewal.appBankAccount),
      ],
    },
    {
      title: '保单信息',
      facts: [
        fact('被保人', renewal.insName),
        fact('生效日期', renewal.cvalidate),
        fact('缴费年期', renewal.payendyear || ''),
        fact('保单月度', renewal.policyMonth || ''),
      ],
    },
    {
      title: '服务信息',
      facts: [
        fact('代理人和编码', agent === '()' ? '' : agent),
        fact('二级机构', branch === '//' ? '' : branch),
        fact('备注', renewal.remark),
      ],
    },
  ]
}

/** How the customer was reached about a renewal, and what came of it. */
export interface FollowUp {
  id: string
  renewalid: string
  policyno?: string
  communicatType?: Code
  communicatTypeName?: string
  followupDate?: string
  followupInfo?: string
}

export const followUpKinds = namedCodes(
  '01 当月收取 | 02 宽一收取 | 03 宽末收取 | 04 后续复效 | 05 联系不上 | 06 理赔中 | 07 收取困难 | 08 退保劝阻中 | ' +
    '09 已退保 | 10 其他 | 11 已理赔 | 12 新增附加险 | 13 附加险退保 | 14 转账失败 | 15 险种停售终止续保 | 16 失效 | 17 复效',
)
