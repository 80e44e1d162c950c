import type { Line } from '@/components/rows/line'
import { shownValue, type Card, type CardRow } from '@/domain/payment/card'

/** How the field kit shows a row; `locked` once nothing can be changed any more. */
export function cardLine(row: CardRow, locked: boolean): Line<Card> {
  const { title, key: field, options, editable, digits, capitals } = row
  const shown = (card: Card) => shownValue(row, card)
  if (!editable || locked) return { title, field, shown, isFixed: () => true }
  if (!options)
    return { title, field, hint: `请输入${title}`, required: true, capitals, keyboard: digits ? 'numeric' : undefined }
  return {
    kind: 'choice',
    title,
    field,
    shown,
    required: true,
    options: () => options,
    choose: (card, position) => void (card[field] = options[position].code),
  }
}
