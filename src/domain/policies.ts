import { chosenName, namedCodes, sameCode, type Code } from './codes'
import { withoutTime } from './date'
import { fact, price, yuan, type FactGroup } from './facts/fact'
import type { Summary } from './facts/summary'
import { sumMoney } from './money'
import { payModes } from './renewals'

/** An issued life policy, as the lists have it. */
export interface PolicySummary {
  id: string
  policyno?: string
  appName?: string
  insName?: string
  sumprem?: string | number
  insOrgName?: string
}

type Dated = string | null | undefined

export interface Policy extends PolicySummary {
  proposalprtno?: string
  accepttime: Dated
  cvalidate: Dated
  insurancedate: Dated
  cusReceiptTime: Dated
  comReceiptTime: Dated
  isAutoInsurance?: Code
  leadMoneyBankName?: string
  leadMoneyAccount?: string
  leadMoneyName?: string
  leadMoneyTransferMethod?: Code
  lifePolicyApplicants?: Applicant[]
  lifePolicyInsurants?: Insurant[]
  lifePolicyRisks?: Risk[]
}

interface Applicant {
  appName?: string
  appIdtype?: Code
  appIdno?: string
  appSex?: Code
  appBirthday?: Dated
  /** The occupation. */
  engineNo?: string
  appPhone?: string
  appAddress?: string
}

interface Insurant {
  insRelation?: string
  insName?: string
  insIdtype?: Code
  insIdno?: string
  insSex?: Code
  insBirthday?: Dated
  /** The occupation. */
  engineNo?: string
  insPhone?: string
  insAddress?: string
}

interface Risk {
  riskName?: string
  isMain?: Code
  amnt?: Code
  prem?: Code
  payMode?: Code
  payendyearflag?: Code
  payendyear?: Code
  insuyearflag?: Code
  insuyear?: Code
}

const yesNo = namedCodes('Y 是 | N 否')
const transferMethods = namedCodes('1 现金 | 2 转账 | 3 支票 | 4 汇票')
const sexes = namedCodes('0 其他 | 1 男 | 2 女')
const idTypes = namedCodes(
  '01 居民身份证 | 02 居民户口簿 | 03 驾驶证 | 04 军官证 | 05 士兵证 | 06 军官离退休证 | 07 中国护照 | 08 异常身份证 | ' +
    '09 港澳通行证 | 10 台湾通行证 | 11 回乡证 | 51 外国护照 | 52 旅行证 | 53 居留证件 | 71 组织机构代码证 | ' +
    '72 税务登记证 | 73 营业执照 | 98 车牌号 | 99 其他证件',
)

const day = (caption: string, time: Dated) => fact(caption, withoutTime(time))

export const policySummary = ({ policyno, appName, insName, sumprem, insOrgName }: PolicySummary): Summary => ({
  title: appName ?? '',
  figures: [fact('保费', `${sumMoney([sumprem])}元`, 'price')],
  facts: [fact('被保人', insName), fact('保险公司', insOrgName), fact('保单号', policyno, 'code')],
})

const isMain = ({ isMain }: Risk) => chosenName(yesNo, isMain) === '是'
const names = (persons: string[]) => persons.filter(Boolean).join('、')

/** What the detail begins with. */
export const policyHead = (policy: Policy): Summary => ({
  title: policy.lifePolicyRisks?.find(isMain)?.riskName ?? '',
  figures: [price('保费', policy.sumprem), day('生效日期', policy.cvalidate)],
  facts: [
    fact('投保人', names((policy.lifePolicyApplicants ?? []).map(({ appName = '' }) => appName))),
    fact('被保人', names((policy.lifePolicyInsurants ?? []).map(({ insName = '' }) => insName))),
    fact('保险公司', policy.insOrgName),
    fact('保单号', policy.policyno, 'code'),
    fact('投保单号', policy.proposalprtno, 'code'),
  ],
})

const basicFacts = (policy: Policy) => [
  day('投保日期', policy.insurancedate),
  day('承保日期', policy.accepttime),
  day('客户回执日期', policy.cusReceiptTime),
  day('保险公司回执日期', policy.comReceiptTime),
  fact('短期险是否自动续保', chosenName(yesNo, policy.isAutoInsurance)),
  fact('银行', policy.leadMoneyBankName),
  fact('账号', policy.leadMoneyAccount),
  fact('账号姓名', policy.leadMoneyName),
  fact('转账方式', chosenName(transferMethods, policy.leadMoneyTransferMethod)),
]

const applicantFacts = (applicant: Applicant) => [
  fact('投保人姓名', applicant.appName),
  fact('投保人证件类型', chosenName(idTypes, applicant.appIdtype)),
  fact('投保人证件号码', applicant.appIdno),
  fact('投保人性别', chosenName(sexes, applicant.appSex)),
  day('投保人出生日期', applicant.appBirthday),
  fact('投保人职业', applicant.engineNo),
  fact('移动电话', applicant.appPhone, 'phone'),
  fact('投保人通讯地址', applicant.appAddress),
]

const insurantFacts = (insurant: Insurant) => [
  fact('与投保人关系', insurant.insRelation),
  fact('被保险人姓名', insurant.insName),
  fact('被保险人证件类型', chosenName(idTypes, insurant.insIdtype)),
  fact('被保险人证件号码', insurant.insIdno),
  fact('被保险人性别', chosenName(sexes, insurant.insSex)),
  day('被保险人出生日期', insurant.insBirthday),
  fact('被保险人职业', insurant.engineNo),
  fact('移动电话', insurant.insPhone, 'phone'),
  fact('被保人通讯地址', insurant.insAddress),
]

/** A period in years, or up to an age; 999 years are a whole life. */
function period(length: Code, flag: Code) {
  if (sameCode(length, 999)) return '终身'
  if (sameCode(flag, 1)) return `至${length || ''}周岁`
  return `${length || ''}${sameCode(flag, 0) ? '年' : ''}`
}

const riskFacts = (risk: Risk) => [
  fact('险种名称', risk.riskName),
  fact('是否主险', chosenName(yesNo, risk.isMain)),
  fact('保险金额', yuan(risk.amnt)),
  fact('保费', yuan(risk.prem)),
  fact('缴费方式', chosenName(payModes, risk.payMode)),
  fact('缴费年期', period(risk.payendyear, risk.payendyearflag)),
  fact('保险期间', period(risk.insuyear, risk.insuyearflag)),
]

/** Several of a kind are numbered. */
const numbered = <Person>(persons: Person[] = [], title: string, facts: (person: Person) => FactGroup['facts']) =>
  persons.map((person, index) => ({
    title: persons.length > 1 ? `第${index + 1}${title}` : title,
    facts: facts(person),
  }))

/** What more it tells. */
export const policySections = (policy: Policy): FactGroup[] => [
  { title: '基本信息', facts: basicFacts(policy) },
  ...numbered(policy.lifePolicyApplicants, '投保人信息', applicantFacts),
  ...numbered(policy.lifePolicyInsurants, '被保人信息', insurantFacts),
  ...(policy.lifePolicyRisks ?? []).map((risk) => ({
    title: isMain(risk) ? '主险信息' : '附加险信息',
    facts: riskFacts(risk),
  })),
]
