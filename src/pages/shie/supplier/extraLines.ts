import type { Line } from '@/components/rows/line'
import { dictionaryLine } from '@/components/shie/dictionaryLine'
import { noOrYes, sameCode, type Code } from '@/domain/codes'
import type { ChosenInsurer, ServiceCover } from '@/domain/shie/quotes'
import type { DictionaryRow } from '@/domain/shie/settings'

type ExtraData = ChosenInsurer['extInfo']

const text = { hint: '请填写' }

/** Who takes a wish for a discount, and who has a price to choose and may be accommodating. */
const discounting: Code[] = [9805, 9839, 9876]
const accommodating: Code = 9803

/** Asked only of a car in this state of inspection: 1 not inspected, 2 needn't be, 3 inspected. */
const when = (status: number) => ({
  isAsked: ({ carCheckStatus }: ExtraData) => sameCode(carCheckStatus as Code, status),
})

/** What the insurer wants to know besides the quote. */
export function extraLines(insurer: Code, dictionary: DictionaryRow[]): Line<ExtraData>[] {
  const choice = dictionaryLine(() => dictionary)<ExtraData>
  const accommodates = { isAsked: () => sameCode(insurer, accommodating) }
  return [
    { ...text, title: '期望折扣', field: 'wantDis', keyboard: 'decimal', isAsked: () => discounting.includes(insurer) },
    choice({ title: '验车状态', field: 'carCheckStatus', category: 21 }),
    choice({ title: '免验原因', field: 'noCheckReason', category: 22, ...when(2) }),
    { ...text, title: '未验原因', field: 'noCheckOtherReason', ...when(1) },
    {
      ...text,
      title: '原因说明',
      field: 'noCheckOtherReason',
      isAsked: (data) => when(2).isAsked(data) && sameCode(data.noCheckReason as Code, 7),
    },
    { ...text, title: '验车人', field: 'carChecker', ...when(3) },
    { title: '验车时间', field: 'carCheckDate', kind: 'day', days: () => ({}), ...when(3) },
    { ...text, title: '验车记录', field: 'carCheckRecord', ...when(3) },
    choice({ title: '车况', field: 'carCondition', category: 23, ...when(3) }),
    { ...text, title: '验车地点', field: 'carCheckAddress', ...when(3) },
    {
      title: '通融',
      field: 'accommodationFlag',
      kind: 'choice',
      shown: ({ accommodationFlag }) => noOrYes[Number(accommodationFlag)].name,
      options: () => noOrYes,
      choose: (data, position) => void (data.accommodationFlag = position === 1),
      ...accommodates,
    },
    {
      ...text,
      title: '通融原因',
      field: 'accommodationReason',
      isAsked: (data) => accommodates.isAsked() && data.accommodationFlag === true,
    },
    { ...text, title: '自主定价系数', field: 'selfPricingCoef', keyboard: 'decimal', ...accommodates },
    choice({ title: '中介价', field: 'lowPrice', category: 24, ...accommodates }),
  ]
}

/** How much of a service is wanted: chosen, or typed where there is nothing to choose from. */
export function serviceLine({ riskName, itemList }: ServiceCover): Line<ServiceCover> {
  if (!itemList) return { title: riskName, field: 'inputValue', keyboard: 'numeric', hint: '请输入' }
  return {
    title: riskName,
    field: 'selectItem',
    kind: 'choice',
    isAsked: () => itemList.length > 0,
    shown: ({ selectItem }) => selectItem?.label ?? '',
    options: () => itemList.map(({ label }) => ({ name: label })),
    choose: (service, position) => void Object.assign(service, { selectItem: itemList[position], checked: true }),
  }
}
