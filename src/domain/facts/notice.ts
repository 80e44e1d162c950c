import type { NoticeAnswer } from '../application/form'
import { chosenName, isInputAsked } from '../notice/answering'
import { blankDetails, type Answer, type Answers } from '../notice/answers'
import { isAsked, type Notice, type Section } from '../notice/notice'
import type { DetailInput, Question } from '../notice/question'
import { answersIn } from '../notice/records'
import { fact, type FactGroup } from './fact'

/** A question of a health notice with what was said to it. */
export interface AnsweredQuestion {
  text: string
  lines?: string[]
  /** "1" yes, "0" no; without one nobody had the choice. */
  status?: string
  /** The details of a "是", then those of each further entry. */
  details: FactGroup[]
}

export interface AnsweredSection {
  key: string
  title: string
  questions: AnsweredQuestion[]
}

/** Whoever belonged to a group when they answered may have grown out of it since. */
const wasAsked = (question: Question, { status, details }: Answer) =>
  status === '1' && details.some((detail, at) => detail !== blankDetails(question)[at])

function detailFact(input: DetailInput, held: string) {
  const text = input.options ? chosenName(input, held) : held && held + (input.unit ?? '')
  return fact(input.title ?? input.label.replace(/[:：]$/, ''), text)
}

function answered(question: Question, answer?: Answer): AnsweredQuestion {
  const { text, lines, inputs, fixed, given, entryTitle } = question
  const told = answer?.status === '1' ? [answer.details, ...answer.entries] : []
  const groupOf = (details: string[], entry: number): FactGroup => ({
    title: entryTitle ?? (entry ? `新增第${entry}项` : ''),
    facts: inputs.flatMap((input, at) => (isInputAsked(question, details, at) ? [detailFact(input, details[at])] : [])),
  })
  return {
    text,
    lines,
    status: fixed ? undefined : (given ?? answer?.status),
    details: inputs.length ? told.map(groupOf) : [],
  }
}

function answeredSection(section: Section, answers: Answers): AnsweredSection {
  const { key, title, questions } = section
  const rows = questions.flatMap((question) => {
    const answer = question.code ? answers[key][question.code] : undefined
    const isShown = isAsked(section, question) || (answer && wasAsked(question, answer))
    return isShown ? [answered(question, answer)] : []
  })
  return { key, title, questions: rows }
}

/** Only the sections that somebody was asked. */
export function answeredSections(notice: Notice, records: NoticeAnswer[]): AnsweredSection[] {
  const answers = answersIn(notice, records)
  const asked = notice.sections.filter(({ unasked }) => !unasked)
  return asked.map((section) => answeredSection(section, answers)).filter(({ questions }) => questions.length)
}
