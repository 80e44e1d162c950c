import { withoutBlanks } from '../application/values'
import { sameCode, type Code } from '../codes'

/* Policies that customers have from elsewhere, as the agent enters them. */

/** A risk of a policy, as it is typed in. */
export interface RiskEntry {
  riskName: string
  insurePeriod: string
  payPeriod: string
  prem: string
  amount: string
  isMain: string
  insureType: string
}

/** A risk as the service keeps it. The flags: "0" so many years, "1" until that age, none for life or at once. */
export interface PolicyRisk {
  riskName: string
  insureYear?: Code
  insureYearFlag?: Code
  payEndYear?: Code
  payEndYearFlag?: Code
  prem?: Code
  amount?: Code
}

/** A policy in the list of a customer's policies. */
export interface ListedPolicy {
  id: string
  prodName: string
  policyNo: string
  sumPrem?: Code
  appntName?: string
  customerName?: string
  benefName?: string[]
  insuranceDate?: string
  validTime?: string
  policyRiskList?: PolicyRisk[]
}

export const newRisk = (): RiskEntry => ({
  riskName: '',
  insurePeriod: '',
  payPeriod: '',
  prem: '',
  amount: '',
  isMain: '0',
  insureType: '',
})

/** There is one main risk; all others are riders. */
export function makeMain(risks: RiskEntry[], main: RiskEntry) {
  for (const risk of risks) risk.isMain = risk === main ? '1' : '0'
}

/** Amounts have two decimals. */
export function withCents(text: string) {
  const [whole, decimals] = text.split('.')
  return decimals === undefined ? text : `${whole}.${decimals.slice(0, 2)}`
}

/** Amounts go up to ten million: more is a slip of the finger. */
export const isTooMuch = (amount: string) => Number(amount) >= 10_000_001

interface PeriodKind {
  title: string
  field: 'insurePeriod' | 'payPeriod'
  /** What stands for a number of its own. */
  words: Record<string, string>
}
const insured: PeriodKind = { title: '保险期间', field: 'insurePeriod', words: { 终身: '999' } }
const paid: PeriodKind = { title: '缴费期间', field: 'payPeriod', words: { 趸交: '0', 一次缴清: '0' } }

/** The number and the flag of "20年", "至70周岁" or a word. */
function readPeriod(text: string, { words }: PeriodKind) {
  if (Object.hasOwn(words, text)) return { number: words[text], flag: '' }
  const [, years, age] = /^(?:(\d{1,2})年|至(\d\d)周岁)$/.exec(text) ?? []
  return years ? { number: years, flag: '0' } : { number: age, flag: '1' }
}

function periodFault(risk: RiskEntry, kind: PeriodKind) {
  const { number, flag } = readPeriod(risk[kind.field], kind)
  const forms = ['X年', '至XX周岁', ...Object.keys(kind.words)].join('/')
  if (number === undefined) return `${kind.title}输入格式为:${forms}`
  if (flag === '0' && (Number(number) < 1 || Number(number) > 49)) return `${kind.title}输入(X年)时只能输入1~49`
  if (flag === '1' && Number(number) < 50) return `${kind.title}输入(至XX周岁)时只能输入50~100`
}

function amountFault(title: string, amount: string) {
  if (Number.isNaN(Number(amount))) return `${title}只能输入数字`
  if (Number(amount) <= 0) return `${title}不能小于等于0`
  if (isTooMuch(amount)) return `${title}最多一千万元，请检查`
}

const asked = { riskName: '险种名称', insurePeriod: '保险期间', payPeriod: '缴费期间', prem: '保费', amount: '保额' }

function riskFault(risk: RiskEntry, number: number) {
  const missing = Object.entries(asked).find(([field]) => !risk[field as keyof RiskEntry])
  if (missing) return `请输入第${number}个险种的${missing[1]}`
  const fault =
    periodFault(risk, insured) ??
    periodFault(risk, paid) ??
    amountFault('保费', risk.prem) ??
    amountFault('保额', risk.amount) ??
    (risk.insureType ? undefined : '未选择类型')
  return fault && `第${number}个险种的${fault}`
}

/** What keeps the risks from being accepted. None at all are fine: the policy asks for them. */
export function risksFault(risks: RiskEntry[]) {
  for (const [index, risk] of risks.entries()) {
    const fault = riskFault(risk, index + 1)
    if (fault) return fault
  }
  if (risks.length && !risks.some(({ isMain }) => isMain === '1')) return '请选择一个产品当做主险'
}

/** A risk as it is sent, for the customer whose policies were looked at. */
function storedRisk({ insurePeriod, payPeriod, ...risk }: RiskEntry, customerId: string) {
  const [cover, payment] = [readPeriod(insurePeriod, insured), readPeriod(payPeriod, paid)]
  return {
    ...risk,
    insureYear: cover.number,
    insureYearFlag: cover.flag,
    payEndYear: payment.number,
    payEndYearFlag: payment.flag,
    customerId,
  }
}

/** Somebody of the agent's customers, as picked. */
export interface Picked {
  id: string
  name: string
}

/** What the form asks of a policy beside its risks. Days are "yyyy-mm-dd". */
export interface PolicyForm {
  appntId: string
  appntName: string
  customerId: string
  customerName: string
  policyNo: string
  insuranceDate: string
  acceptDate: string
  validTime: string
}

export function daysFault({ insuranceDate, acceptDate, validTime }: PolicyForm) {
  if (insuranceDate > acceptDate) return '承保日期不能小于投保日期'
  if (validTime <= acceptDate) return '生效日期不能小于等于承保日期'
}

export function policyOf(form: PolicyForm, risks: RiskEntry[], beneficiaries: Picked[], ownerId: string) {
  const time = ' 00:00:00'
  return {
    appntId: form.appntId,
    customerId: form.customerId,
    policyNo: withoutBlanks(form.policyNo),
    insuranceDate: form.insuranceDate + time,
    acceptDate: form.acceptDate + time,
    validTime: form.validTime + time,
    prodName: risks.find(({ isMain }) => isMain === '1')!.riskName,
    policyRiskList: risks.map((risk) => storedRisk(risk, ownerId)),
    marketCustomerList: beneficiaries.map(({ id }) => ({ id })),
  }
}

const units: Record<string, string> = { 0: '年', Y: '年', 1: '周岁', A: '周岁' }

function periodText(number: Code, flag: Code) {
  const unit = units[String(flag)] ?? flag ?? ''
  return (unit === '周岁' ? '至' : '') + (number ?? '') + unit
}

export const insurePeriodText = ({ insureYear, insureYearFlag }: PolicyRisk) =>
  sameCode(insureYear, 999) ? '终身' : periodText(insureYear, insureYearFlag)

export const payPeriodText = ({ payEndYear, payEndYearFlag }: PolicyRisk) =>
  Number(payEndYear ?? 0) === 0 ? '一次缴清/趸交' : periodText(payEndYear, payEndYearFlag)
