import { isInputAsked } from './answering'
import { firstAnswer, type Answer, type Answers } from './answers'
import { isAsked, type Notice, type Section } from './notice'
import type { Question, TypedDetail } from './question'

/** A question as it is asked of a person. */
export interface Asked {
  section: Section
  question: Question
  /** Its place in the section, counted from 1 over all rows. */
  number: number
  answer: Answer
}

/** Why a notice can't go on, and the question to go to. */
export interface NoticeFault {
  text: string
  at?: Asked
}

const placeOf = ({ section, question, number }: Asked) =>
  section.place?.(question, number) ?? `${section.name}第${number}条问题的`

/** A detail with what its rule has to know. */
export function typedDetail(asked: Asked, at: number, details = asked.answer.details): TypedDetail {
  const { section, question } = asked
  return {
    text: details[at],
    details,
    label: question.inputs[at].label,
    person: section.whose === 'applicant' ? '投保人' : '被保人',
    section: section.name,
    place: placeOf(asked),
  }
}

/** The positions of the details that a "是" still needs. */
export const missingDetails = ({ question }: Asked, details: string[]) =>
  question.inputs.flatMap(({ optional }, at) =>
    !optional && !details[at] && isInputAsked(question, details, at) ? [at] : [],
  )

/** What concerns the question's own details, input by input. */
function ownFault(asked: Asked, last: boolean): string | undefined {
  const { question, answer } = asked
  const missing = last ? [] : missingDetails(asked, answer.details)
  for (const [at, { label, rule }] of question.inputs.entries()) {
    if (missing.includes(at)) return question.missing ?? `请将${placeOf(asked)}${label}填写`
    const refusal = Boolean(rule?.refusesLast) === last && rule?.refusal?.(typedDetail(asked, at))
    if (refusal) return refusal
  }
}

function entryFault(asked: Asked): string | undefined {
  const { section, question, answer } = asked
  for (const [index, entry] of answer.entries.entries()) {
    const [at] = missingDetails(asked, entry)
    const place = section.entryPlace?.(question, index + 1) ?? placeOf(asked)
    if (at !== undefined) return `请将${place}${question.inputs[at].label}填写`
  }
}

/** The rows that a person gets to see, headings among them. */
export const rowsOf = (section: Section, answers: Answers): Asked[] =>
  section.questions.flatMap((question, index) => {
    const answer = question.code ? answers[section.key][question.code] : firstAnswer(question)
    return isAsked(section, question) ? [{ section, question, number: index + 1, answer }] : []
  })

const isAffirmed = ({ answer }: Asked) => answer.status === '1'

export const countMissing = (rows: Asked[]) =>
  rows
    .filter(isAffirmed)
    .flatMap((asked) => [asked.answer.details, ...asked.answer.entries].flatMap((set) => missingDetails(asked, set)))
    .length

/** The first thing that is missing or wrong. */
export function noticeFault({ checks, checksEntriesLast }: Notice, answers: Answers): NoticeFault | undefined {
  const questions = checks.flatMap((section) => rowsOf(section, answers)).filter(isAffirmed)
  const first = (fault: (asked: Asked) => string | undefined) => {
    for (const at of questions) {
      const text = fault(at)
      if (text) return { text, at }
    }
  }
  const own = (asked: Asked) => ownFault(asked, false)
  const fault = checksEntriesLast
    ? (first(own) ?? first(entryFault))
    : first((asked) => own(asked) ?? entryFault(asked))
  if (fault) return fault
  const last = first((asked) => ownFault(asked, true))
  return last && { text: last.text }
}
