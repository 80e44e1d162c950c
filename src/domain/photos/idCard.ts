import { codeOf } from '../application/values'
import { answerTo, beneficiariesOf, type Answer } from './documents'
import type { PhotoSlot } from './slot'

/** What was read from the back of an id card. An end of "1" is none. */
export interface CardBack {
  Office?: string
  CardStartDate?: string
  CardEndDate?: string
}

const ends: Record<string, string> = { 2: 'appntIdExpDate', 4: 'insuredIdExpDate' }

/** The kind alone doesn't tell it: an officer's card has the same. Beneficiaries' backs are numbered 130, 131 … */
export const isIdCardBack = ({ type, cardType }: PhotoSlot) =>
  cardType === '2' && (type in ends || type.startsWith('13'))

/** Until when the card is valid, as the application says. */
function enteredEnd({ type }: PhotoSlot, answers: Answer[]) {
  if (ends[type]) return answerTo(answers, ends[type])
  const entry = beneficiariesOf(answers)[Number(type.slice(2))]
  const isApplicant = codeOf(entry?.relaToInsured) === '00'
  return isApplicant ? answerTo(answers, 'appntIdExpDate') : (entry?.idExpDate ?? '')
}

const dateText = (date: string) => (date === '1' ? '长期' : date)

/** Why the card doesn't go with the application. */
export function cardFault(slot: PhotoSlot, { CardEndDate = '' }: CardBack, answers: Answer[]) {
  const entered = enteredEnd(slot, answers)
  if (entered === CardEndDate) return undefined
  const [read, typed] = [CardEndDate, entered].map(dateText)
  return `“${slot.name}”证件有效期(${read})和投保信息录入的证件有效期(${typed})不一致，请修改。`
}
