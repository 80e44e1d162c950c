import { blankDetails, firstAnswer, type Answer, type Answers } from './answers'
import type { Notice, Section } from './notice'
import type { DetailInput, Question } from './question'

/* How answers begin, and what changes them. */

const sectionAnswers = ({ questions }: Section) =>
  Object.fromEntries(questions.flatMap((question) => (question.code ? [[question.code, firstAnswer(question)]] : [])))

/** What everybody begins with. Who is asked in two sections has the same answers in both. */
export function firstAnswers({ sections }: Notice): Answers {
  const answers = Object.fromEntries(sections.map((section) => [section.key, sectionAnswers(section)]))
  for (const { key, sameAs } of sections) if (sameAs) answers[key] = answers[sameAs.key]
  return answers
}

/** Nobody can choose. */
export const isSettled = ({ fixed, locked, given }: Question) => fixed || locked !== undefined || given !== undefined

/** First answers with those that were given before. What can't be chosen stays as it is. */
export function restoredAnswers(notice: Notice, given: (section: Section, code: string) => Answer | undefined) {
  const answers = firstAnswers(notice)
  for (const section of notice.sections) {
    if (section.sameAs) continue
    for (const question of section.questions) {
      const earlier = question.code && given(section, question.code)
      if (!earlier) continue
      const answer = answers[section.key][question.code!]
      const { status } = isSettled(question) ? answer : earlier
      Object.assign(answer, earlier, { status })
    }
  }
  return answers
}

/** Sets the answer; undefined when it is taken, else what to tell instead. */
export function decide(question: Question, answer: Answer, status: '1' | '0'): string | undefined {
  if (question.locked !== undefined && status === '0') return question.locked
  answer.status = status
  if (status === '0' && question.repeats === 'dropped') answer.entries = []
}

export function addEntry(question: Question, { entries }: Answer) {
  entries.push(blankDetails(question))
}

/** What is kept of the option at a position. */
export function heldOption({ options = [], keeps }: DetailInput, position: number) {
  if (keeps === 'name') return options[position]
  return String(keeps === 'number' ? position + 1 : position)
}

/** The name of the option that is chosen. */
export const chosenName = (input: DetailInput, held: string) =>
  input.options?.find((_, position) => heldOption(input, position) === held)

const isLastChosen = (input: DetailInput, held: string) => chosenName(input, held) === input.options?.at(-1)

/** Chooses an option; the input behind it follows where it is for the last one only. */
export function choose({ inputs }: Question, details: string[], at: number, position: number) {
  const input = inputs[at]
  const held = heldOption(input, position)
  if (held === details[at]) return
  details[at] = held
  const follower = inputs[at + 1]?.elseHolds
  if (!follower) return
  details[at + 1] = follower === 'name' && !isLastChosen(input, held) ? input.options![position] : ''
}

/** One rule for page and checks. */
export const isInputAsked = ({ inputs }: Question, details: string[], at: number) =>
  !inputs[at].elseHolds || isLastChosen(inputs[at - 1], details[at - 1])
