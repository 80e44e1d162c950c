import { reactive } from 'vue'
import { isRight, neededText, useRules, type RuledLine } from '@/components/shie/rules'
import type { Code } from '@/domain/codes'
import { emptyClause, type Clause, type CustomClause } from '@/domain/shie/clauses'
import { navigateBack, offeredBelow } from '@/navigator'
import type { Page } from '@/page'

/** The clause keeps the name, and the value in a field of its own. */
const choice = (
  title: string,
  field: 'insType' | 'clauseType',
  missing: string,
  options: { name: string; value: Code }[],
): RuledLine<CustomClause> => ({
  kind: 'choice',
  title,
  field,
  missing,
  hint: `请选择${title}`,
  options: () => options,
  choose(clause, position) {
    const { name, value } = options[position]
    Object.assign(clause, { [field]: name, [`${field}Value`]: value })
  },
})

const lines: RuledLine<CustomClause>[] = [
  neededText('特约代码', 'clauseCode'),
  neededText('特约名称', 'clauseTitle'),
  choice('适用险种', 'insType', '请选择特约险种', [
    { name: '商业险', value: '10' },
    { name: '交强险', value: '11' },
  ]),
  choice('特约种类', 'clauseType', '请选择特约种类', [
    { name: '固定特约', value: 1 },
    { name: '替换特约', value: 2 },
    { name: '填空特约', value: 3 },
    { name: '可选特约', value: 4 },
  ]),
]

/** A clause that the platform doesn't list, for the underwriting page below. */
export function useCustomClause(page: Page) {
  page.bar.title = '添加特约'
  const clause = reactive(emptyClause())
  const { isChecked, pass } = useRules(page, () => isRight(lines, clause))

  async function confirm() {
    if (!(await pass())) return
    type Underwriting = { addClause: (clause: Clause) => void }
    offeredBelow<Underwriting>(page, '/pages/shie/underwriting/underwriting')?.addClause?.({ ...clause })
    navigateBack()
  }
  return { clause, lines, isChecked, confirm }
}
