import { todayText } from '@/domain/age'
import type { Beneficiary } from '@/domain/insure/beneficiaries'
import * as rules from '@/domain/insure/beneficiaryRules'
import type { InsureForm } from '@/domain/insure/form'
import type { InsureItem } from '@/domain/insure/items'
import { ask, showNotice, tell } from '@/notices'
import { hideBoard } from '@/platform/keyboard'
import type { BeneficiaryLine, DayLine, OptionLine } from './beneficiaryLines'
import { useSheet } from './useSheet'

export interface BeneficiariesProps {
  item: InsureItem
  form: InsureForm
}

/** The page has a picker for occupations and places, and reads id cards. */
export type BeneficiariesEmit = (what: 'occupation' | 'place' | 'idCard', entry: Beneficiary) => void

/** Who receives the benefit. Changes the field in place. */
export function useBeneficiaries(props: BeneficiariesProps, emit: BeneficiariesEmit) {
  const options = useSheet<{ title: string; names: string[]; chosen: number }, number>()
  const days = useSheet<{ title: string; day?: string; earliest: string }, string>()
  const insurerOf = () => props.form.productInfo.insOrganCodeId

  async function pickKind() {
    const { item } = props
    const names = rules.beneficiaryKinds
    const position = await options.open({ title: item.name, names, chosen: names.indexOf(item.defValue) })
    if (position !== undefined) rules.chooseKind(item, position, insurerOf())
  }

  const refuse = (reason: string | undefined) => reason && showNotice(reason)
  const add = () => refuse(rules.addBeneficiary(props.item, insurerOf()))

  async function remove(entry: Beneficiary) {
    const { item } = props
    if (item.beneficiaryList.length === 1) return showNotice('指定受益人不能为空')
    if (!(await ask({ text: '您确定要删除该指定的受益人吗？' }))) return
    item.beneficiaryList = item.beneficiaryList.filter(({ id }) => id !== entry.id)
  }

  /** The text of a line that still has the keyboard counts first. */
  function open(entry: Beneficiary, line: BeneficiaryLine) {
    hideBoard()
    if ('options' in line) return pickOption(entry, line)
    if ('earliest' in line) return pickDay(entry, line)
    if ('picker' in line) emit(line.picker, entry)
  }

  async function pickOption(entry: Beneficiary, { title, field, options: optionsOf, choose }: OptionLine) {
    const choices = optionsOf(insurerOf())
    const names = choices.map(({ name }) => name)
    const position = await options.open({ title, names, chosen: names.indexOf(String(entry[field])) })
    if (position !== undefined) choose(entry, choices[position], insurerOf())
  }

  async function pickDay(entry: Beneficiary, { title, field, earliest, faultOf }: DayLine) {
    const shown = String(entry[field] ?? '')
    const day = await days.open({
      title,
      day: shown.includes('-') ? shown : undefined,
      earliest: earliest(todayText()),
    })
    if (!day) return
    Object.assign(entry, { [field]: day })
    const fault = faultOf?.(entry, insurerOf())
    if (!fault) return
    await tell(fault.text)
    entry[fault.emptied] = ''
  }

  function enter(entry: Beneficiary, line: BeneficiaryLine, text: string) {
    if ('enter' in line && line.enter) line.enter(entry, text, insurerOf())
    else Object.assign(entry, { [line.field]: text })
  }

  function help(entry: Beneficiary, line: BeneficiaryLine) {
    hideBoard()
    switch (line.help) {
      case 'idCard':
        return emit('idCard', entry)
      case 'longTerm':
        return refuse(rules.makeIdLasting(entry))
      case 'sameAsApplicant':
        return rules.copyFromApplicant(entry, line.field, props.form)
    }
  }

  return { options, days, insurerOf, pickKind, add, remove, open, enter, help }
}
