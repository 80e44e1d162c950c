import type { Sale } from '@/handover'
import { consentFault, consentPlace, type Consent } from './agreements'
import { beneficiariesFault } from './beneficiaryChecks'
import { itemsOf, sectionOf, type Fault, type InsureForm } from './form'
import { control, isKind, type InsureItem } from './items'
import { personalFault } from './personChecks'
import { riderFault } from './riderChecks'
import { isShown } from './shown'
import { textFault } from './textChecks'
import { getAge } from '../date'

/** What "下一步" looks at. */
export interface Submission {
  form: InsureForm
  consent: Consent
  today: string
  sale: Sale
}

/** Gives why the application can't go on, if it can't. */
type Check = (submission: Submission) => Fault | undefined

const refusal = (text: string | false | undefined, at?: Fault['at']) => (text ? { text, at } : undefined)

/** In this order; the first that fails is told. */
const checks: Check[] = [
  ({ form }) => refusal(form.computeTip) && { text: form.computeTip, brief: true },
  ({ form }) => refusal(!form.zyAdopt && `${form.zyStr}中所选职业不允许投保！`, refusedOccupation(form)),
  ({ form, consent }) => refusal(consentFault(consent, form.productInfo.riskClauses), consentPlace),
  ({ form }) => refusal(!form.istrialSuccess && '年龄不在投保范围内'),
  walkItems,
  ({ form, today }) => personalFault(form, today),
  ({ form, today }) => refusal(riderFault(form, today)),
]

export function submissionFault(submission: Submission) {
  for (const check of checks) {
    const fault = check(submission)
    if (fault) return fault
  }
}

const refusedOccupation = (form: InsureForm) =>
  sectionOf(form, form.zyStr)?.moduleList.find((item) => isKind(item, control.occupation))

/** Sections that are folded count as well. */
function walkItems(submission: Submission) {
  const { form, sale } = submission
  for (const item of itemsOf(form).filter((item) => isShown(form, item))) {
    const fault = isKind(item, control.beneficiaries)
      ? beneficiaryFault(item, submission)
      : refusal(itemFault(item, submission), item)
    if (fault) return fault
    if (item.label === 'appntMobile') keepMobile(item.subValue, sale)
  }
}

/** A changed number has to be verified anew. */
function keepMobile(mobile: string, { appntMobile, appntMobileCode }: Sale) {
  if (appntMobile.read() === mobile) return
  appntMobile.write(mobile)
  appntMobileCode.write('false')
}

function itemFault(item: InsureItem, { form, today }: Submission) {
  if (isKind(item, control.text)) return textFault(form, item)
  if (item.isRequired && !item.subValue) return `${item.moduleName}中的${item.name}不能为空`
  const isMinor = item.label === 'appntBirthday' && item.subValue && getAge(item.subValue, today) < 18
  return isMinor && '投保人年龄不能小于18岁'
}

const beneficiaryFault = (item: InsureItem, { form, today }: Submission) =>
  item.defValue ? beneficiariesFault(item.beneficiaryList, form, today) : refusal('请选择受益人信息', item)
