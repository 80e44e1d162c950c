import { textLine, type Line } from '@/components/rows/line'
import { dictionaryLine } from '@/components/shie/dictionaryLine'
import { sameCode } from '@/domain/codes'
import { typedAmount } from '@/domain/money'
import type { CarTax } from '@/domain/shie/quoteForm'
import type { DictionaryRow } from '@/domain/shie/settings'

/** Asked only of a tax in one of these states: 2 paid already, 4 exempt, 8 reduced. */
const when = (...states: number[]) => ({
  isAsked: ({ vvTaxState }: CarTax) => states.some((state) => sameCode(state, vvTaxState)),
})
const byPlan = (plan: string) => ({
  isAsked: ({ vvTaxState, baseTaxation }: CarTax) => sameCode(vvTaxState, 8) && baseTaxation === plan,
})

/** What is told about the vehicle tax. */
export function taxLines(dictionary: DictionaryRow[]): Line<CarTax>[] {
  const choice = dictionaryLine(() => dictionary)
  return [
    choice({ title: '车船税', field: 'vvTaxState', category: 17 }),
    textLine('税务机关', 'taxDep', when(2, 4, 8)),
    textLine('税务机关代码', 'taxDepCode', { capitals: true, ...when(2, 4, 8) }),
    textLine('税务凭证号', 'taxNo', { capitals: true, ...when(2, 4, 8) }),
    { title: '填发日期', field: 'taxDocumentDate', hint: '请选择填发日期', kind: 'day', days: () => ({}), ...when(2) },
    choice({
      title: '完税地区',
      field: 'taxPaidAreaCode',
      hint: '请选择完税地区',
      category: 'taxPaidAreaCode',
      ...when(2),
    }),
    choice({ title: '减免原因', field: 'relifReason', hint: '请选择减免原因', category: 18, ...when(4, 8) }),
    choice({ title: '减免方案', field: 'baseTaxation', hint: '请选择减免方案', category: 19, ...when(8) }),
    {
      title: '减免金额',
      field: 'taxRelief',
      hint: '请输入减免金额',
      keyboard: 'decimal',
      enter: (tax, amount) => void (tax.taxRelief = typedAmount(amount)),
      ...byPlan('A'),
    },
    textLine('减免比例', 'freeRate', { keyboard: 'decimal', ...byPlan('P') }),
  ]
}
