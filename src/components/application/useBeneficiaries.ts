import type { Beneficiary } from '@/domain/application/beneficiaries'
import * as rules from '@/domain/application/beneficiaryRules'
import type { InsureForm } from '@/domain/application/form'
import type { InsureItem } from '@/domain/application/items'
import { ask, showNotice, tell } from '@/notices'
import type { BeneficiaryLine } from './beneficiaryLines'

export interface BeneficiariesProps {
  item: InsureItem
  form: InsureForm
}

/** The page has a picker for occupations and places, and reads id cards. */
export type BeneficiariesEmit = (what: 'occupation' | 'place' | 'idCard', entry: Beneficiary) => void

/** Who receives the benefit. Changes the field in place. */
export function useBeneficiaries(props: BeneficiariesProps, emit: BeneficiariesEmit) {
  const insurerOf = () => props.form.productInfo.insOrganCodeId
  const pickKind = (position: number) => rules.chooseKind(props.item, position, insurerOf())

  const refuse = (reason: string | undefined) => reason && showNotice(reason)
  const add = () => refuse(rules.addBeneficiary(props.item, insurerOf()))

  async function remove(entry: Beneficiary) {
    const { item } = props
    if (item.beneficiaryList.length === 1) return showNotice('指定受益人不能为空')
    if (!(await ask({ text: '您确定要删除该指定的受益人吗？' }))) return
    item.beneficiaryList = item.beneficiaryList.filter(({ id }) => id !== entry.id)
  }

  async function enter(entry: Beneficiary, line: BeneficiaryLine, text: string) {
    if ('enter' in line && line.enter) line.enter(entry, text, insurerOf())
    else Object.assign(entry, { [line.field]: text })
    const fault = 'faultOf' in line && line.faultOf?.(entry, insurerOf())
    if (!fault) return
    await tell(fault.text)
    entry[fault.emptied] = ''
  }

  function pick(entry: Beneficiary, line: BeneficiaryLine, position: number) {
    if ('options' in line) line.choose(entry, line.options(insurerOf())[position], insurerOf())
  }

  function open(entry: Beneficiary, line: BeneficiaryLine) {
    if ('picker' in line) emit(line.picker, entry)
  }

  function help(entry: Beneficiary, line: BeneficiaryLine) {
    switch (line.help) {
      case 'idCard':
        return emit('idCard', entry)
      case 'longTerm':
        return refuse(rules.makeIdLasting(entry))
      case 'sameAsApplicant':
        return rules.copyFromApplicant(entry, line.field, props.form)
    }
  }

  return { insurerOf, pickKind, add, remove, enter, pick, open, help }
}
