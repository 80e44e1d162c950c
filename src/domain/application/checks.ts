import { getAge } from '../age'
import type { Consent } from './agreements'
import { submittedBeneficiaries } from './beneficiaries'
import { beneficiariesFault } from './beneficiaryChecks'
import { empty, fill } from './edit'
import { itemsOf, type Fault, type InsureForm, type Storage } from './form'
import { behaves, behaviour, control, isKind, type InsureItem } from './items'
import { personalFault } from './personChecks'
import { riderFault } from './riderChecks'
import { textFault } from './textChecks'

/** What "下一步" looks at. */
export interface Submission {
  form: InsureForm
  consent: Consent
  today: string
  storage: Storage
}

/** Gives why the application can't go on, if it can't. */
type Check = (submission: Submission) => string | false | undefined

const trialMessage: Check = ({ form }) => form.computeTip

/** In this order; the first that fails is told. */
const checks: Check[] = [
  trialMessage,
  ({ form }) => !form.zyAdopt && `${form.zyStr}中所选职业不允许投保！`,
  ({ consent }) => !consent.ifAllOnreadly && '请阅读并同意协议约定!',
  ({ form }) => form.productInfo.riskClauses?.some(({ ynRequire }) => !ynRequire) && '请阅读产品条款',
  ({ consent }) => {
    const unread = consent.agreementArr.find(({ ynRequire }) => !ynRequire)
    return unread && `请阅读${unread.protocolName}`
  },
  ({ form }) => !form.istrialSuccess && '年龄不在投保范围内',
  walkItems,
  ({ form, today }) => personalFault(form, today),
  ({ form, today }) => riderFault(form, today),
]

/** Also readies the fields for the application record: what isn't asked is emptied, beneficiaries become a text. */
export function submissionFault(submission: Submission): Fault | undefined {
  for (const check of checks) {
    const text = check(submission)
    if (text) return { text, brief: check === trialMessage }
  }
}

function walkItems(submission: Submission) {
  for (const item of itemsOf(submission.form)) {
    const fault = item.hOrw === 'hide' ? void emptyUnasked(item) : itemFault(item, submission)
    if (fault) return fault
    if (item.label === 'appntMobile') keepMobile(item.subValue, submission.storage)
  }
}

function emptyUnasked(item: InsureItem) {
  // An id that doesn't expire.
  if (item.label === 'insuredIdExpDate' && item.subValue === '2') return
  empty(item)
  if (behaves(item, behaviour.ifOther)) fill(item, '无')
}

/** A changed number has to be verified anew. */
function keepMobile(mobile: string, storage: Storage) {
  if (storage.get('appntMobile') === mobile) return
  storage.set('appntMobile', mobile)
  storage.set('appntMobileCode', 'false')
}

function itemFault(item: InsureItem, { form, today }: Submission) {
  if (isKind(item, control.text)) return textFault(item)
  if (isKind(item, control.beneficiaries)) return beneficiaryFault(item, form, today)
  if (item.isRequired && !item.subValue) return `${item.moduleName}中的${item.name}不能为空`
  const isMinor = item.label === 'appntBirthday' && item.subValue && getAge(item.subValue, today) < 18
  return isMinor && '投保人年龄不能小于18岁'
}

function beneficiaryFault(item: InsureItem, form: InsureForm, today: string) {
  if (!item.defValue) return '请选择受益人信息'
  const fault = beneficiariesFault(item.beneficiaryList, form, today)
  if (!fault) item.subValue = submittedBeneficiaries(item.beneficiaryList)
  return fault
}
