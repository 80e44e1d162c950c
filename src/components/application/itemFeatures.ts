import type { Keyboard } from '@/components/rows/line'
import type { Code } from '@/domain/codes'
import { forLife } from '@/domain/application/dates'
import { behaves, behaviour, control, isKind, type InsureItem } from '@/domain/application/items'
import { nameOf } from '@/domain/application/values'
import { insurerRule } from '@/insurers'

/** What helps to fill in a field. */
export type HelpKind = 'sameAsApplicant' | 'sameAsFirst' | 'idCard' | 'bankCard' | 'longTerm'

const helps: Record<string, HelpKind> = {
  insuredAddress: 'sameAsApplicant',
  insuredMobile: 'sameAsApplicant',
  appntName: 'idCard',
  insuredName: 'idCard',
  accNo: 'bankCard',
  secBankAccNo: 'bankCard',
}

/** What an insurer has to say about a field. */
export const noteOf = ({ label }: InsureItem, insurer: Code) =>
  label === 'selfFlag' ? insurerRule(insurer).ownSales : undefined

export function helpOf(item: InsureItem, insurer: Code): HelpKind | undefined {
  if (isKind(item, control.date) && behaves(item, behaviour.longTerm)) return 'longTerm'
  if (item.label === 'secBankCode' && insurerRule(insurer).copiesBank) return 'sameAsFirst'
  return helps[item.label]
}

/** The answer as it is shown. */
export function shownValue(item: InsureItem) {
  if (isKind(item, control.date) && item.defValue === forLife) return '长期'
  if (isKind(item, control.multipleChoice)) return item.defValue.split(',').map(nameOf).join('、')
  return item.defValue
}

const keyboards: Record<string, Keyboard> = {
  1: 'numeric',
  4: 'numeric',
  8: 'email',
  9: 'tel',
  10: 'tel',
}

/** By what the field accepts; amounts and measures have no format of their own. */
export function keyboardOf({ label, limitType }: InsureItem): Keyboard {
  if (/(Stature|Weight|Salary)$/.test(label)) return 'decimal'
  if (/(accNo|AccNo)$/.test(label)) return 'numeric'
  if (/[mM]obile$/.test(label)) return 'tel'
  return keyboards[String(limitType ?? '')] ?? 'text'
}
