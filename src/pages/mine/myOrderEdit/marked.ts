import type { InsureItem } from '@/domain/application/items'
import { choiceValue } from '@/domain/application/values'

/** Takes over the marked options, each name and each code once. */
export function takeMarked(item: InsureItem) {
  const marked = item.optValues.filter(({ selected }) => selected)
  const codes = new Map(marked.toReversed().map((option) => [option.label, option]))
  item.defValue = [...new Set(marked.map(({ name }) => name))].join(',')
  item.subValue = marked
    .filter((option) => codes.get(option.label) === option)
    .map(choiceValue)
    .join(',')
}
