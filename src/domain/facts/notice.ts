import type { NoticeAnswer } from '../application/form'
import { personsOf, type StoredApplication } from '../application/persons'
import { chosenName, isInputAsked, isSettled } from '../notice/answering'
import { blankDetails, firstAnswer, type Answer } from '../notice/answers'
import { isAsked, type Notice, type NoticeCase, type Section } from '../notice/notice'
import type { DetailInput, Question } from '../notice/question'
import { readAnswer } from '../notice/records'
import { fact, type FactGroup } from './fact'

/** An application with what was said to its health notice, in progress or as it was saved. */
export interface AnsweredApplication<InsurersAnswer = NoticeAnswer> {
  productId: string
  application: StoredApplication
  answers: InsurersAnswer[]
  saved: boolean
  /** The addresses of the documents beside them. */
  photos?: string[]
}

/** A question of a health notice with what was said to it. */
export interface AnsweredQuestion {
  text: string
  lines?: string[]
  /** "1" yes, "0" no, anything else neither; without one nobody had the choice. */
  status?: string
  /** There was no other answer to give. */
  isSettled?: boolean
  /** What there was to choose from, where it wasn't yes or no. */
  options?: { text: string; isChosen: boolean }[]
  /** Belongs to the question before it. */
  isFollowUp?: boolean
  /** The details of a "是", then those of each further entry. */
  details: FactGroup[]
}

export interface AnsweredSection {
  key: string
  title: string
  /** Open at first. */
  isOpen?: boolean
  questions: AnsweredQuestion[]
  photos?: string[]
}

/** Lays the answers back onto the questions of the insurer. */
export type AnswerReader = (application: AnsweredApplication) => AnsweredSection[]

/** Whoever belonged to a group when they answered may have grown out of it since. */
const wasAsked = (question: Question, { status, details }: Answer) =>
  status === '1' && details.some((detail, at) => detail !== blankDetails(question)[at])

function detailFact(input: DetailInput, held: string) {
  const text = input.options ? chosenName(input, held) : held && held + (input.unit ?? '')
  return fact(input.title ?? input.label.replace(/[:：]$/, ''), text)
}

function answered(question: Question, { status, details, entries }: Answer): AnsweredQuestion {
  const { text, lines, inputs, fixed, code, entryTitle } = question
  const factsOf = (set: string[]) =>
    inputs.flatMap((input, at) => (isInputAsked(question, set, at) ? [detailFact(input, set[at])] : []))
  const own = { title: entryTitle ?? '', facts: factsOf(details) }
  const further = entries.map((entry, index) => ({
    title: entryTitle ?? `新增第${index + 1}项`,
    facts: factsOf(entry),
  }))
  return {
    text,
    lines,
    // Where nothing but details could be given, they are the answer.
    status: !code || (fixed && inputs.length) ? undefined : status,
    isSettled: isSettled(question),
    details: [...(status === '1' && inputs.length ? [own] : []), ...further],
  }
}

function answeredSection(section: Section, records: NoticeAnswer[]): AnsweredSection {
  const { key, name, questions, readOpen } = section
  const rows = questions.flatMap((question) => {
    const answer = (question.code && readAnswer(section, question, records)) || firstAnswer(question)
    return isAsked(section, question) || wasAsked(question, answer) ? [answered(question, answer)] : []
  })
  return { key, title: name, isOpen: readOpen, questions: rows }
}

/** Only the sections that somebody was asked. */
export const answeredSections = ({ sections }: Notice, records: NoticeAnswer[]) =>
  sections
    .filter(({ unasked }) => !unasked)
    .map((section) => answeredSection(section, records))
    .filter(({ questions }) => questions.length)

/** Reads the answers to a notice. */
export const noticeReader =
  (noticeOf: (application: NoticeCase) => Notice): AnswerReader =>
  ({ productId: id, application, answers, saved }) => {
    const riders = application.apiRateComputeVO.additionalRiskList ?? []
    const notice = noticeOf({ id, persons: personsOf(application), riders, read: { answers, saved } })
    return answeredSections(notice, answers)
  }
