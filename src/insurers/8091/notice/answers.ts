import type { Person, Persons } from '@/domain/application/persons'
import { birth, illness, illnessGroups, questions, type Question, type Row } from './questions'

export interface Answer {
  isYes: boolean
  /** In the order of the entries that the row asks for. */
  entries: string[]
  description: string
}

/** Who answers: a column of the notice. */
export interface Respondent {
  /** What messages call them. */
  name: '投保人' | '被保人'
  /** Applicant and insured in one. */
  isAlone: boolean
  /** Is told the women's questions, the infants' questions. */
  woman: boolean
  infant: boolean
  /** Tells height and weight at birth. */
  tellsBirth: boolean
  /** By the code of the row. */
  answers: Record<string, Answer>
}

const blankAnswer = ({ entries }: Row): Answer => ({
  isYes: false,
  entries: entries.map(() => ''),
  description: '',
})

const rows = questions.flatMap((question): Row[] => [question, ...question.followUps])
const blankAnswers = () => Object.fromEntries(rows.map((row) => [row.code, blankAnswer(row)]))

/** The insurer counts years of 365 days, and begun ones as whole. */
const yearsOf = ({ ageInDays }: Person) => Math.ceil((ageInDays - 1) / 365)

function respondent(name: Respondent['name'], person: Person, isAlone = false): Respondent {
  const years = yearsOf(person)
  const isInsured = name === '被保人'
  return {
    name,
    isAlone,
    woman: person.sexCode === '1' && !(years < 10),
    infant: isInsured && !(years > 2),
    tellsBirth: isInsured && years <= 2,
    answers: blankAnswers(),
  }
}

/** One if the applicant is insured, else applicant and insured. */
export const respondentsOf = ({ applicant, insured, insuredIsApplicant }: Persons) =>
  insuredIsApplicant
    ? [respondent('投保人', applicant, true)]
    : [respondent('投保人', applicant), respondent('被保人', insured)]

export const isConcerned = (respondent: Respondent, { only }: Question) => !only || respondent[only]

export function isYes({ answers }: Respondent, question: Question) {
  const asked = question === illness ? illnessGroups : [question]
  return asked.some(({ code }) => answers[code].isYes)
}

/** A follow-up says "是" as soon as its first entry is there; who answers alone says it with the question. */
export const isFollowUpYes = (respondent: Respondent, question: Question, { code }: Row) =>
  respondent.isAlone ? isYes(respondent, question) : respondent.answers[code].entries[0] !== ''

/** Whether there is something to enter below the question. */
export const hasEntries = (respondent: Respondent, question: Question) =>
  question === birth ? respondent.tellsBirth : isYes(respondent, question)

/** A "否" drops what a "是" was explained with. */
export function decide({ answers }: Respondent, question: Question, isYes: boolean) {
  if (isYes) answers[question.code].isYes = true
  else for (const row of [question, ...question.followUps]) answers[row.code] = blankAnswer(row)
}
