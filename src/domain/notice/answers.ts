import type { Question } from './question'

/** What a person says to a question. */
export interface Answer {
  /** "1" yes, "0" no. */
  status: string
  /** What the inputs hold, in their order: texts, dates, and what is kept of a choice. */
  details: string[]
  /** Further sets of the same details. */
  entries: string[][]
}

/** By section, then by question code. */
export type Answers = Record<string, Record<string, Answer>>

export const blankDetails = ({ inputs }: Question) => inputs.map(({ start = '' }) => start)

export const firstAnswer = (question: Question): Answer => ({
  status: question.fixed || question.locked ? '1' : question.given || '0',
  details: blankDetails(question),
  entries: [],
})
