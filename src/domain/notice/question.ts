/* What health notices ask, as data. The answers stand apart, in answers.ts. */

/** Who has questions of their own. An insurer says from which age, up to which age. */
export type Group = 'woman' | 'child' | 'minor'

/** What is to be told beside a "是". */
export interface DetailInput {
  /** Its caption, which messages repeat as it stands. */
  label: string
  /** Shown in its place, where it reads better beside a field: "怀孕" for "怀孕____周". */
  title?: string
  /** A choice. */
  options?: string[]
  /** What is kept of a choice: its position from 0 (as a rule), its number from 1, or its name. */
  keeps?: 'position' | 'number' | 'name'
  /** What it holds at first. */
  start?: string
  isDate?: boolean
  /** Of a date: it can't lie ahead. */
  isPast?: boolean
  /** Digits come first on the keyboard. */
  keyboard?: 'numeric' | 'decimal'
  /** Shown behind the field. */
  unit?: string
  /** In place of the label in an empty field. */
  hint?: string
  optional?: boolean
  /**
   * Asked only while the last option of the choice before it is chosen ("其他"). With any other option it holds that
   * one's name, or nothing.
   */
  elseHolds?: 'name' | 'nothing'
  /** For insurers that file a detail as an answer of its own. */
  code?: string
  rule?: InputRule
}

export interface Question {
  /**
   * Unique among the questions of a person. Headings have none, and no answer. Saved answers are shown under the present
   * text: what asks for something else needs another code.
   */
  code?: string
  /** With its printed number. */
  text: string
  /** Points listed below the text. */
  lines?: string[]
  inputs: DetailInput[]
  /** Asked of them only. */
  for?: Group
  /** Answered "是" without a choice: its details are always asked for. */
  fixed?: boolean
  /** Answered "是"; who taps "否" is told this. */
  locked?: string
  /** Answered by the application, not by the agent: yes, no, or not known, which counts as no. */
  given?: '1' | '0' | ''
  /** Told when a detail is missing, in place of the usual message. */
  missing?: string
  /** Told in a dialog on "是". */
  advice?: string
  /** Further sets of the same details can be added; they are kept on a "否", or dropped. */
  repeats?: 'kept' | 'dropped'
  /** Stands over the question's own details, and over each set that was added. */
  entryTitle?: string
}

/** A detail as it was typed, and what messages call it. */
export interface TypedDetail {
  text: string
  /** All details of the question. */
  details: string[]
  label: string
  /** "被保人" or "投保人". */
  person: string
  /** The section: "被保人财务告知". */
  section: string
  /** The question: "被保人财务告知第3条问题的". */
  place: string
}

/** Told when a field is left. What is refused doesn't stay in the field. */
interface Remark {
  text: string
  dialog?: boolean
  refused?: boolean
}

/** What holds for a typed detail, beyond its being there. */
export interface InputRule {
  remark?(typed: TypedDetail): Remark | undefined
  /** Why the notice can't go on with it. */
  refusal?(typed: TypedDetail): string | undefined
  /** The refusal waits until nothing else is wrong, and leads nowhere. */
  refusesLast?: boolean
}

const toInput = (input: string | DetailInput) => (typeof input === 'string' ? { label: input } : input)

/** A question. Unless it says otherwise, a "是" is to be explained in one text. */
export const ask = (
  code: string,
  text: string,
  inputs: (string | DetailInput)[] = ['事项具体说明'],
  more: Partial<Question> = {},
): Question => ({ code, text, inputs: inputs.map(toInput), ...more })

export const heading = (text: string): Question => ({ text, inputs: [] })

/** Questions for one group. */
export const only = (group: Group, questions: Question[], more: Partial<Question> = {}) =>
  questions.map((question): Question => ({ ...question, ...more, for: group }))

/** The questions with changes to some of them, by code: for one product, or one person. */
export const revise = (questions: Question[], changes: Record<string, Partial<Question> | undefined>) =>
  questions.map((question): Question => ({ ...question, ...changes[question.code ?? ''] }))
