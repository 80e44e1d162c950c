import type { Beneficiary } from '@/domain/application/beneficiaries'
import { addBeneficiary, chooseKind } from '@/domain/application/beneficiaryRules'
import type { Code } from '@/domain/codes'
import type { InsureItem } from '@/domain/application/items'
import type { Page } from '@/page'
import { toast } from '@/prompts'

/** Takes someone out, if the agent is sure. One stays. */
export async function removeBeneficiary(page: Page, item: InsureItem, entry: Beneficiary) {
  if (item.beneficiaryList.length === 1) return toast('指定受益人不能为空')
  if (!(await page.ask({ text: '您确定要删除该指定的受益人吗？' }))) return
  item.beneficiaryList = item.beneficiaryList.filter(({ id }) => id !== entry.id)
}

/** Who receives the benefit. Changes the field in place. */
export function useBeneficiaries(page: Page, item: () => InsureItem, insurer: Code) {
  const pickKind = (position: number) => chooseKind(item(), position, insurer)

  function add() {
    const refusal = addBeneficiary(item(), insurer)
    if (refusal) toast(refusal)
  }

  const remove = (entry: Beneficiary) => removeBeneficiary(page, item(), entry)
  return { pickKind, add, remove }
}
