import { removeBeneficiary } from '@/components/application/useBeneficiaries'
import type { Line } from '@/components/rows/line'
import { entryId, type Beneficiary } from '@/domain/application/beneficiaries'
import { sexes } from '@/domain/application/beneficiaryLists'
import { areNamed, beneficiaryKinds } from '@/domain/application/beneficiaryRules'
import type { InsureItem } from '@/domain/application/items'
import { formIdTypes, formRelations, type NamedCode } from '@/domain/codes'
import type { Page } from '@/page'
import { days } from '../myOrderEdit'

/** Keeps the name as it is shown beside the name with its code. */
const choice = (title: string, key: 'sex' | 'idType' | 'relaToInsured', codes: readonly NamedCode[]) =>
  ({
    kind: 'choice',
    title,
    field: `${key}P`,
    hint: `请选择${title}`,
    options: () => codes,
    choose: (entry, position) => {
      const { name, code } = codes[position]
      Object.assign(entry, { [`${key}P`]: name, [key]: `${name}:${code}` })
    },
  }) satisfies Line<Beneficiary>

/** What is asked of a beneficiary. */
export const beneficiaryLines = (productId: string): Line<Beneficiary>[] => [
  { title: '姓名', field: 'name', hint: '请输入受益人姓名', required: true },
  { ...choice('性别', 'sex', sexes), hint: '请选择受益人性别', required: true },
  { title: '出生日期', kind: 'day', field: 'birthday', hint: '请选择出生日期', required: true, days },
  { ...choice('证件类型', 'idType', formIdTypes), required: true },
  { title: '证件号', field: 'idNo', hint: '请输入受益人证件号', required: true, capitals: true },
  { title: '证件有效期', kind: 'day', field: 'idExpDate', hint: '请选择证件有效日期', days },
  { ...choice('与被保人关系', 'relaToInsured', formRelations), hint: '请选择受益人与被保人关系' },
  { title: '受益比例', field: 'lot', hint: '如:10,受益10%', keyboard: 'decimal' },
  {
    title: '受益人职业',
    kind: 'occupation',
    field: 'enrichJobP',
    hint: '请选择受益人职业',
    productId,
    choose: (entry, { name, nameCode }) => Object.assign(entry, { enrichJobP: name, enrichJob: nameCode }),
  },
]

/** Changes in place who receives the benefit. */
export function useBeneficiaries(page: Page, item: InsureItem) {
  function pickKind(position: number) {
    item.defValue = beneficiaryKinds[position]
    item.subValue = areNamed(item) ? '' : '[]'
    item.beneficiaryList = areNamed(item) ? [{ id: entryId() }] : []
  }

  const add = () => item.beneficiaryList.push({ id: entryId() })
  const remove = (entry: Beneficiary) => removeBeneficiary(page, item, entry)

  return { pickKind, add, remove }
}
