import { insurerForm } from '@/insurers/forms'
import type { Code } from '../codes'
import { sumMoney } from '../money'
import { insurerRule } from '@/insurers'
import type { Beneficiary } from './beneficiaries'
import { isOver } from './dates'
import type { Fault, InsureForm } from './form'
import { addressTest, formatOf, isRightName, isWrongNumber } from './formats'
import { personsOf, type Persons } from './persons'
import { nameOf } from './values'

const format = { postalCode: 1, idNumber: 5, mobile: 9 }
const fits = (limitType: number, text = '') => formatOf(limitType)!.test(text)

interface Circumstances extends Persons {
  insurer: Code
  today: string
}

/** When it holds, the beneficiary is refused with the text, in which N is the position. */
export type BeneficiaryRule = [holds: (entry: Beneficiary, circumstances: Circumstances) => unknown, text: string]

const relationRules: BeneficiaryRule[] = [
  [
    ({ relaToInsured }, { insuredIsApplicant }) => insuredIsApplicant && relaToInsured?.includes('00'),
    '被保人与投保人关系为“本人”时，指定受益人 N中“与被保人关系”不能选择“同投保人”',
  ],
]
const shareRules: BeneficiaryRule[] = [[({ lot }) => !lot, '指定受益人N中的受益比例不能为空']]

/** Not asked of the applicant. */
const personalRules: BeneficiaryRule[] = [
  [({ name }) => !name, '指定受益人N中的姓名不能为空'],
  [({ name }) => !isRightName(name!), '指定受益人N中的姓名格式不正确'],
  [({ name }) => name!.length > 25, '指定受益人N中的姓名最长为25个'],
  [({ sex }) => !sex, '请选择指定受益人N中的性别'],
  [
    ({ idStartDate }, { insurer }) => !idStartDate && insurerRule(insurer).asksIdStart,
    '请输入指定受益人N中的证件有效期起期',
  ],
  [({ idExpDate }) => !idExpDate, '请输入指定受益人N中的证件有效期'],
  [({ idExpDate }, { today }) => isOver(idExpDate, today), '指定受益人N中的证件有效期已过，请重新选择'],
  [({ birthday }) => !birthday, '请选择指定受益人N中的出生日期'],
  [({ idType }) => !idType, '请选择指定受益人N中的证件类型'],
  [({ idType, idNo }) => isWrongNumber(idType, idNo) || !fits(format.idNumber, idNo), '请选择指定受益人N中的证件号'],
  [({ nationality }) => !nationality, '指定受益人N中的国籍不能为空'],
  [({ relaToInsured }) => !relaToInsured, '请选择指定受益人N与被保人的关系'],
  [({ enrichJob }) => !enrichJob, '指定受益人N中的职业类别不能为空'],
  [
    ({ idType, nationality }) => nameOf(idType) === '护照' && nameOf(nationality) === '中国',
    '指定受益人N证件类型为护照，请选择其他国籍',
  ],
  [({ phone }) => !phone, '请输入指定受益人N中的手机号'],
  [({ zipCode }) => !zipCode, '请输入指定受益人N中的邮政编码'],
  [({ phone }) => !fits(format.mobile, phone), '指定受益人N中的手机号格式不正确'],
  [({ zipCode }) => !fits(format.postalCode, zipCode), '指定受益人N中的邮政编码格式不正确'],
  [({ contactAddress }) => !contactAddress, '指定受益人N中的联系地址不能为空'],
  [({ area }) => !area, '指定受益人N中的详细地址不能为空'],
  [({ area }) => area!.length < 8, '指定受益人N中的详细地址最少输入8个字'],
]

function entryFault(entry: Beneficiary, circumstances: Circumstances) {
  const broken = (rules: BeneficiaryRule[]) => rules.find(([holds]) => holds(entry, circumstances))?.[1]
  const personal = entry.hOw === 'show' && (broken(personalRules) || detailedAddressFault(entry))
  return (
    broken(relationRules) ||
    personal ||
    broken(shareRules) ||
    broken(insurerForm(circumstances.insurer).beneficiaryRules ?? [])
  )
}

function detailedAddressFault({ area }: Beneficiary) {
  const fault = addressTest(area!)
  return fault && `指定受益人N中的详细地址${fault}`
}

/** In each order of succession the beneficiaries share the whole benefit; no order is left out. */
function sharesFault(entries: Beneficiary[]): Fault | undefined {
  const ofOrder = (order: number) => entries.filter(({ grede }) => Number(grede) === order)
  const orders = [...new Set(entries.map(({ grede }) => Number(grede)))]
  const incomplete = orders.find((order) => sumMoney(ofOrder(order).map(({ lot }) => lot)) !== '100.00')
  if (incomplete !== undefined) {
    // A single beneficiary counts as the first, whatever the order says.
    const order = entries.length > 1 ? incomplete : 1
    return { text: `受益人顺序${order}中的受益比例不等于100%`, at: ofOrder(incomplete)[0] }
  }
  const last = Math.max(...orders)
  return last > orders.length ? { text: '受益人顺序不能间断', at: ofOrder(last)[0] } : undefined
}

/** Why the named beneficiaries can't stand; nothing where the law decides. */
export function beneficiariesFault(entries: Beneficiary[], form: InsureForm, today: string): Fault | undefined {
  const circumstances = { ...personsOf(form, today), insurer: form.productInfo.insOrganCodeId, today }
  for (const [index, entry] of entries.entries()) {
    const text = entryFault(entry, circumstances)
    if (text) return { text: text.replace('N', String(index + 1)), at: entry }
  }
  return sharesFault(entries)
}
