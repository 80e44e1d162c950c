import type { Code } from '@/domain/codes'
import { isConcerned, isFollowUpYes, isYes, type Answer, type Respondent } from './answers'
import { birth, furtherQuestions, questions, type Row } from './questions'

/** The notice as the pages behind it find it. */
export interface DualNotice {
  /** The answers of the applicant, or of the one person. */
  insuremessage: string[]
  /** Those of the insured, if that is somebody else. */
  insuredmessage?: string[]
  /** All descriptions in one text: of the one person, or of applicant and insured. */
  castbytextarea?: string
  toutextarea?: string
  beitextarea?: string
  /** The addresses of the photos, newest first. */
  imgList: string[]
}

/** An answer as the insurer takes it, or a remark. */
export interface DualAnswer {
  /** 0 the applicant's, 1 the insured's, -1 a remark. */
  problemType: Code
  /** The version of the questionnaire. */
  problemNo: Code
  /** The code of the row. Of a remark: 0 for the one person, 1 the applicant's, 2 the insured's. */
  serialNumber: Code
  problemText?: string
}

/** What separates answers and their parts is written full-width where it was typed. */
const clean = (text: string) => text.replace(/[;/_]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) + 0xfee0))

/** "I01B_I01B01_1/10/20". An entry that was left out keeps its place if another one follows. */
function written({ code }: Row, { entries, description }: Answer, status: '_1' | '_0' | '') {
  const last = entries.findLastIndex(Boolean)
  const parts = [...entries.slice(0, last + 1), ...(description ? [description] : [])]
  return [`${code.slice(0, 4)}_${code}${status}`, ...parts.map(clean)].join('/')
}

/** All answers of one person, in the order of the questions. */
export function writtenAnswers(respondent: Respondent): string[] {
  const { answers, tellsBirth } = respondent
  const write = (row: Row, isYes: boolean) => written(row, answers[row.code], isYes ? '_1' : '_0')
  return questions.flatMap((question) => {
    if (question === birth) return tellsBirth ? [written(birth, answers[birth.code], '')] : []
    if (!question.code || !isConcerned(respondent, question)) return []
    return [
      write(question, isYes(respondent, question)),
      ...question.followUps.map((row) => write(row, isFollowUpYes(respondent, question, row))),
    ]
  })
}

/** The parts of a written answer: the version of the questionnaire, the code of the row, and what was said. */
export function answerParts(written: string) {
  const [version, code] = written.split(/[_/]/)
  return { version, code, said: written.slice(`${version}_${code}`.length).replace('_', '') }
}

/** What was said to a row: "1/10/20". What is told of a birth has no yes or no; it counts as a yes. */
export function readAnswer({ entries }: Row, said: string): Answer {
  const [status, ...parts] = said.split('/')
  return {
    isYes: status !== '0',
    entries: entries.map((_, position) => parts[position] ?? ''),
    description: entries.length ? '' : parts.join('/'),
  }
}

/** The descriptions to questions 3 to 15 in one text. */
export const descriptionsOf = ({ answers }: Respondent) =>
  furtherQuestions
    .map(({ code }) => answers[code].description)
    .filter(Boolean)
    .map((description) => `${description};`)
    .join('')

export function dualNotice([applicant, insured]: Respondent[], imgList: string[]): DualNotice {
  const insuremessage = writtenAnswers(applicant)
  if (!insured) return { insuremessage, castbytextarea: descriptionsOf(applicant), imgList }
  return {
    insuremessage,
    insuredmessage: writtenAnswers(insured),
    toutextarea: descriptionsOf(applicant),
    beitextarea: descriptionsOf(insured),
    imgList,
  }
}
