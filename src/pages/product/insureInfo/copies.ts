import { fieldOf, itemsOf, type InsureForm } from '@/domain/application/form'
import { fill } from '@/domain/application/edit'
import type { InsureItem } from '@/domain/application/items'
import { insurerRule } from '@/insurers'

function copy(from: InsureItem | undefined, to: InsureItem | undefined) {
  if (!from || !to) return
  fill(to, from.defValue, from.subValue)
  if (from.selIndex !== undefined) to.selIndex = from.selIndex
}

/** "同投保人": an address brings its place along. */
export function copyFromApplicant(form: InsureForm, { label }: InsureItem) {
  const subjects = label === 'insuredAddress' ? ['Address', 'Area'] : ['Mobile']
  for (const subject of subjects) copy(fieldOf(form, 'appnt' + subject), fieldOf(form, 'insured' + subject))
}

const accounts = { accType: 'secAccType', bank: 'secBankCode', accArea: 'secAccArea', accNo: 'secBankAccNo' }
const holder = { newAccName: 'accName', bankMobile: 'secBankMobile' }

/** "同首期": later premiums are paid from the account of the first one. */
export function copyFirstAccount(form: InsureForm) {
  const { applicantsAccount } = insurerRule(form.productInfo.insOrganCodeId)
  for (const [first, later] of Object.entries({ ...accounts, ...(applicantsAccount && holder) })) {
    for (const item of itemsOf(form)) if (item.label === later) copy(fieldOf(form, first), item)
  }
}
