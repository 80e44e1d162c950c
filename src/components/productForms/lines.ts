import { birthdays } from '@/components/rows/days'
import type { Help, Line } from '@/components/rows/line'
import type { CardReading } from '@/domain/application/recognition'
import { placeValue } from '@/domain/application/values'
import { todayText } from '@/domain/date'
import { isWrongNumber, optionsOf, shownAnswer, type Answers, type Field } from '@/domain/productForms/fields'
import type { Service } from '@/domain/productForms/submission'
import type { Region } from '@/domain/regions'

/** What the page of a form knows or does. */
export interface FormHelp {
  productId: string
  service: Service
  regions: () => Promise<Region[]>
  /** Photographs the id card that answers the name and, under this key, the number; maybe more. */
  readCard: (answers: Answers, nameKey: string, numberKey: string, more: TakeCard) => void
  /** An answer has changed; `isFound`: to an occupation that was searched for. */
  changed: (field: Field, answers: Answers, isFound?: boolean) => void
}

type TakeCard = ((answers: Answers, card: CardReading) => void) | undefined

/** The field of a form as a row on screen. */
export function formLine(field: Field, { productId, service, regions, readCard, changed }: FormHelp): Line<Answers> {
  const { title, key } = field
  const take = (answers: Answers, answer: string, isFound?: boolean) => {
    answers[key] = answer
    changed(field, answers, isFound)
  }
  const common = {
    title,
    field: key,
    hint: field.hint,
    shown: (answers: Answers) => shownAnswer(field, answers),
    required: (answers: Answers) => !field.isOptional?.(answers),
    isAsked: field.isAsked,
    isFixed: () => field.isFixed ?? false,
  }
  switch (field.kind) {
    case 'choice':
      return {
        ...common,
        kind: 'choice',
        options: (answers) => optionsOf(field, answers),
        choose: (answers, position) => take(answers, optionsOf(field, answers)[position].name),
      }
    case 'served':
      return { ...common, kind: 'served', names: (answers) => field.names(answers, service), choose: take }
    case 'steps':
      return {
        ...common,
        kind: 'steps',
        tree: () => field.tree(service),
        choose: (answers, steps) => take(answers, placeValue(steps)),
      }
    case 'day':
      // Who is asked for a birthday has no id card yet: most of them are small children.
      return { ...common, kind: 'day', days: () => field.days?.() ?? birthdays(todayText()), enter: take }
    case 'place':
      return {
        ...common,
        kind: 'place',
        areas: regions,
        choose: (answers, levels) => take(answers, placeValue(levels)),
      }
    case 'occupation':
      return {
        ...common,
        kind: 'occupation',
        productId,
        classes: field.classes,
        noneFound: '暂无相关数据!',
        choose: (answers, { nameCode }, isFound) => take(answers, nameCode, isFound),
      }
    case 'idNumber':
      return {
        ...common,
        hint: field.hint ?? `请输入${title}`,
        capitals: true,
        isInvalid: (answers) => isWrongNumber(field, answers),
        enter: take,
      }
    default: {
      const camera: Help<Answers>[] = field.card
        ? [{ text: 'camera', run: (answers) => readCard(answers, key, field.card!, field.takeCard) }]
        : []
      return {
        ...common,
        hint: field.hint ?? `请输入${title}`,
        helps: camera,
        keyboard: field.keyboard,
        capitals: field.capitals,
        enter: take,
      }
    }
  }
}
