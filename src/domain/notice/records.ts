import type { NoticeAnswer } from '../application/form'
import { sameCode } from '../codes'
import { restoredAnswers } from './answering'
import type { Answers } from './answers'
import { joined } from './format'
import { isAsked, type Notice, type Section } from './notice'
import type { Question } from './question'

const usualFormat = joined('#')
const typeOf = ({ type, whose }: Section) => type ?? { insured: '0', applicant: '1', agent: '2' }[whose]

/** All answers as the application takes them, those to hidden questions included. */
export const noticeRecords = ({ records }: Notice, answers: Answers): NoticeAnswer[] =>
  records.flatMap((section) => sectionRecords(section, answers))

function sectionRecords(section: Section, answers: Answers): NoticeAnswer[] {
  const { sameAs = section, format = usualFormat, unaskedStatus } = section
  return sameAs.questions.flatMap((question) => {
    if (!question.code) return []
    const answer = answers[sameAs.key][question.code]
    // What was added is told once.
    const written = format.write(question, section.sameAs ? { ...answer, entries: [] } : answer)
    const status = isAsked(section, question) ? undefined : unaskedStatus
    return written.map(({ problemStatus, ...record }) => ({
      ...record,
      problemStatus: status ?? problemStatus,
      problemType: typeOf(section),
    }))
  })
}

/** What these records tell of a question; undefined when they don't. */
export function readAnswer(section: Section, question: Question, records: NoticeAnswer[]) {
  const own = records.filter(({ problemType }) => sameCode(problemType, typeOf(section)))
  return (section.format ?? usualFormat).read(question, own)
}

/** The answers that an application holds; questions without a "是" are as at first. */
export function answersIn(notice: Notice, records: NoticeAnswer[]): Answers {
  return restoredAnswers(notice, (section, code) => {
    const question = section.questions.find((one) => one.code === code)!
    const answer = readAnswer(section, question, records)
    return answer?.status === '1' ? answer : undefined
  })
}
