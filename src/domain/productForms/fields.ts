import { formatOf } from '../application/formats'
import { pathNames, type Level } from '../application/values'
import type { CardReading } from '../application/recognition'
import type { Code, NamedCode } from '../codes'
import { getAge } from '../date'
import { birthdayIn, isMansNumber, isRightIdNumber } from '../idNumber'
import type { Service } from './submission'

/**
 * What was answered about one person or thing, by the names under which it is sent. A choice is kept by its name: two
 * options can have the same code.
 */
export type Answers = Record<string, string>

/** What a form asks, as data. */
export type Field = Common & (TextField | ChoiceField | ServedField | IdNumberField | DayField | PathField | StepsField)

interface Common {
  title: string
  /** The name under which the answer is sent. */
  key: string
  hint?: string
  /** May stay empty. */
  isOptional?: (answers: Answers) => boolean
  /** What isn't asked isn't checked either, but sent. */
  isAsked?: (answers: Answers) => boolean
  /** Shown, but not changed here. */
  isFixed?: true
  /** A new answer can change the price of this person; an occupation only if it was searched for. */
  prices?: true | 'search'
  /** What a new answer does to the others, maybe with what a service knows. */
  follow?: (answers: Answers, service: Service) => unknown
  /** An age: the answer that holds the birthday. It grows with the days. */
  bornOn?: string
  /** What the agent is told of a new answer. */
  advise?: (answers: Answers) => string | undefined
  /** What the applicant's answer is refused with if it is wrong. Without it a wrong id number is only marked. */
  fault?: string
}

interface TextField {
  kind?: 'text'
  /** What the text has to be like. */
  format?: RegExp
  /** What is wrong with a text that has the right format, to be read after the title. */
  misfit?: (text: string) => string | undefined
  keyboard?: 'numeric' | 'decimal' | 'tel' | 'email'
  capitals?: true
  /** A photo of the id card fills in the name that is asked here, and the id number under this key. */
  card?: string
  /** What else the card tells. */
  takeCard?: (answers: Answers, card: CardReading) => void
}

interface ChoiceField {
  kind: 'choice'
  options: Options
  /** What is offered in their place, where it depends on other answers. */
  optionsFor?: (answers: Answers) => Options
  /** What is chosen at first, if not the first option; empty: nothing. */
  usual?: string
}

type Options = readonly NamedCode[]

/** One of the names that a service knows, or why there are none. Nothing: it didn't answer, which was told. */
interface ServedField {
  kind: 'served'
  names: (answers: Answers, service: Service) => Promise<string[] | string | undefined>
}

/** A way through a tree that a service knows, kept with the codes of all its steps. */
interface StepsField {
  kind: 'steps'
  tree: (service: Service) => Promise<Step[] | undefined>
}

export interface Step extends Level {
  /** Its class; 0 or empty: none. */
  level?: Code
  apiCityList?: Step[]
}

/** Marked while it isn't a resident's id number. */
interface IdNumberField {
  kind: 'idNumber'
  /** Whether it is one, or the number of some other paper. */
  isChecked?: (answers: Answers) => boolean
}

interface DayField {
  kind: 'day'
  /** The first and the last day; without them, any day until today. */
  days?: () => { earliest?: string; latest?: string }
}

/** Kept with the codes of all its levels. */
interface PathField {
  kind: 'place' | 'occupation'
  /** The occupation classes that are offered, such as "1,2"; without them all. */
  classes?: (answers: Answers) => string
}

export const formats = {
  postCode: formatOf(1),
  email: formatOf(8),
  /** These forms take numbers with any beginning. */
  mobile: /^\d{11}$/,
}

export const firstAnswers = (fields: Field[]): Answers =>
  Object.fromEntries(
    fields.map((field) => [field.key, field.kind === 'choice' ? (field.usual ?? field.options[0]?.name ?? '') : '']),
  )

export function optionsOf(field: Field | undefined, answers: Answers): Options {
  return field?.kind === 'choice' ? (field.optionsFor?.(answers) ?? field.options) : []
}

/** The position of the chosen option. */
export function chosenPosition(fields: Field[], answers: Answers, key: string) {
  const field = fields.find((field) => field.key === key)
  return optionsOf(field, answers).findIndex(({ name }) => name === answers[key])
}

/** Whether the answer has to be a resident's id number. */
export const takesIdNumber = (field: Field, answers: Answers) =>
  field.kind === 'idNumber' && (field.isChecked?.(answers) ?? true)

export function isWrongNumber(field: Field, answers: Answers) {
  const number = answers[field.key]
  return takesIdNumber(field, answers) && number !== '' && !isRightIdNumber(number)
}

/** Whether the price of a person has to be asked for again after this answer. */
export function changesPrice(field: Field, answers: Answers, isFound = false) {
  if (field.kind !== 'idNumber') return field.prices === true || (field.prices === 'search' && isFound)
  return takesIdNumber(field, answers) && !isWrongNumber(field, answers)
}

export const isAsked = (field: Field, answers: Answers) => field.isAsked?.(answers) ?? true

export const isMissing = (field: Field, answers: Answers) => !answers[field.key] && !field.isOptional?.(answers)

export const shownAnswer = ({ kind, key }: Field, answers: Answers) =>
  ['place', 'occupation', 'steps'].includes(kind ?? '') ? pathNames(answers[key]) : answers[key]

/** The answers as they are sent: options by their codes. */
export const sentAnswers = (fields: Field[], answers: Answers): Answers =>
  Object.fromEntries(
    fields.map((field) => {
      const answer = answers[field.key]
      const option = optionsOf(field, answers).find(({ name }) => name === answer)
      return [field.key, option ? option.code : answer]
    }),
  )

/** Children in their first year count as one year old. */
const ageFrom = (birthday = '') => (birthday ? String(Math.max(1, getAge(birthday))) : '')

/** Works the ages out, as they are today. */
export function fillInAges(fields: Field[], answers: Answers) {
  for (const { key, bornOn } of fields) if (bornOn) answers[key] = ageFrom(answers[bornOn])
}

/** Takes what an id number tells, once it is right, over into the answers with these keys. */
export const readNumber =
  (numberKey: string, ...keys: ('birthday' | 'gender')[]) =>
  (answers: Answers) => {
    const told = toldBy(answers[numberKey])
    if (told) for (const key of keys) answers[key] = told[key]
  }

/** What an id number tells; nothing while it is wrong. */
export function toldBy(number: string) {
  const isRight = isRightIdNumber(number)
  if (number && !isRight) return
  const birthday = isRight ? birthdayIn(number) : ''
  return { birthday, gender: isRight && isMansNumber(number) ? '男' : '女' }
}
