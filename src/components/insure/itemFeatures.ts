import { sameCode, type Code } from '@/domain/codes'
import { forLife } from '@/domain/insure/dates'
import { behaves, behaviour, control, isKind, type InsureItem } from '@/domain/insure/items'
import { nameOf } from '@/domain/insure/values'

/** What helps to fill in a field. */
export type Help = 'sameAsApplicant' | 'sameAsFirst' | 'idCard' | 'bankCard' | 'longTerm'

export const helpTexts: Record<Help, string> = {
  sameAsApplicant: '同投保人',
  sameAsFirst: '同首期',
  idCard: 'camera',
  bankCard: 'camera',
  longTerm: '长期',
}

const helps: Record<string, Help> = {
  insuredAddress: 'sameAsApplicant',
  insuredMobile: 'sameAsApplicant',
  appntName: 'idCard',
  insuredName: 'idCard',
  accNo: 'bankCard',
  secBankAccNo: 'bankCard',
}

const notes: Record<string, Record<string, string>> = {
  8091: {
    selfFlag:
      '投保人、被保人、受益人是否为本单销售人员（含本单销售人员所在公司其他销售人员）及其直系亲属（直系血亲和直系姻亲，如配偶、父母、子女、祖父母、孙子女、外祖父母、外孙子女）',
  },
}

/** What an insurer has to say about a field. */
export const noteOf = ({ label }: InsureItem, insurer: Code) => notes[String(insurer)]?.[label]

export function helpOf(item: InsureItem, insurer: Code): Help | undefined {
  if (isKind(item, control.date) && behaves(item, behaviour.longTerm)) return 'longTerm'
  if (item.label === 'secBankCode' && sameCode(insurer, 8091)) return 'sameAsFirst'
  return helps[item.label]
}

/** The answer as it is shown. */
export function shownValue(item: InsureItem) {
  if (isKind(item, control.date) && item.defValue === forLife) return '长期'
  if (isKind(item, control.multipleChoice)) return item.defValue.split(',').map(nameOf).join('、')
  return item.defValue
}

const keyboards: Record<string, 'numeric' | 'decimal' | 'tel' | 'email'> = {
  1: 'numeric',
  4: 'numeric',
  8: 'email',
  9: 'tel',
  10: 'tel',
}

/** By what the field accepts; amounts and measures have no format of their own. */
export function keyboardOf({ label, limitType }: InsureItem) {
  if (/(Stature|Weight|Salary)$/.test(label)) return 'decimal'
  if (/(accNo|AccNo)$/.test(label)) return 'numeric'
  return keyboards[String(limitType ?? '')] ?? 'text'
}
