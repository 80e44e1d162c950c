import { regularMatch } from '../application/formats'
import { buildForm, control, isKind, type FormModule, type InsureItem } from '../application/items'
import type { SavedApplication } from '../application/saved'
import { sameCode, type Code } from '../codes'
import { validateCardNo } from '../idNumber'

/** The account from which an application is paid. */
export interface Account extends FormModule {
  /** Whether it counts as another one than before: then its papers are photographed again. */
  isChanged: boolean
}

const isBank = ({ label }: InsureItem) => label === 'bank'
const isNumber = ({ label }: InsureItem) => label === 'accNo'

/** The section with the account number. */
export function accountOf({ id, organCode, apiInsuredItemList = [] }: SavedApplication): Account | undefined {
  const sections = buildForm(apiInsuredItemList, { insuredId: id, insurer: organCode })
  const account = sections.find(({ moduleList }) => moduleList.some(isNumber))
  if (!account) return

  const items = sections.flatMap(({ moduleList }) => moduleList)
  const number = items.findIndex(isNumber)
  // Only a bank that stands before the number is compared; without one it was the first on the list.
  const bankBefore = items.slice(0, number).findLast(isBank)
  const position = bankBefore ? bankBefore.selIndex : 0
  const isChanged = (item: InsureItem) =>
    (isBank(item) && item.selIndex !== position) || (isNumber(item) && item.subValue !== items[number].subValue)
  return { ...account, isChanged: account.moduleList.some(isChanged) }
}

/** Looser than in the form: here nothing can be corrected. */
const ownFormats: Record<string, RegExp> = { 2: /[\u4e00-\u9fa5]$/, 4: /\d$/ }

function fits(text: string, limitType: Code) {
  if (sameCode(limitType, 0)) return validateCardNo(text) === 1
  return (ownFormats[String(limitType)] ?? regularMatch(limitType))!.test(text)
}

/** Why nothing can be taken from the account. */
export function accountFault({ moduleList }: FormModule): string | undefined {
  for (const item of moduleList) {
    const { moduleName, name, limitType, isRequired, subValue } = item
    const isText = isKind(item, control.text)
    // A text that may be anything may be missing, too.
    if (isText && !regularMatch(limitType) && !ownFormats[String(limitType)]) continue
    if (isRequired && !subValue) return `${moduleName}中的${name}不能为空`
    if (isText && subValue && !fits(subValue, limitType)) return `请正确输入${moduleName}中的${name}`
  }
}
