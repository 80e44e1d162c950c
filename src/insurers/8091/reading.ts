import { insuredIsApplicant } from '@/domain/application/persons'
import { sameCode } from '@/domain/codes'
import { fact } from '@/domain/facts/fact'
import type { AnsweredApplication, AnsweredQuestion, AnsweredSection } from '@/domain/facts/notice'
import { questions, type Question, type Row } from './notice/questions'
import { readAnswer, type DualAnswer } from './notice/record'

type Application = AnsweredApplication<DualAnswer>

/** A column of the notice. */
function columnOf({ answers, saved }: Application, type: number): AnsweredQuestion[] {
  const own = answers.filter(({ problemType }) => sameCode(problemType, type))
  const saidTo = ({ code }: Row) =>
    own.findLast(({ serialNumber }) => code && sameCode(serialNumber, code))?.problemText
  const statusOf = (row: Row) => saidTo(row)?.split('/')[0] ?? ''

  function answered(row: Row, { isHeading }: Partial<Question>, parent?: Question): AnsweredQuestion[] {
    const { isYes, entries, description } = readAnswer(row, saidTo(row) || '0')
    const facts = isYes ? row.entries.map(({ label }, at) => fact(label, entries[at])) : []
    // A saved description ends where the next part would begin.
    const text = saved ? description.split('/')[0] : description
    if (isYes && text) facts.push(fact('', text))
    const isShown = row.text && (!parent || statusOf(parent) === '1')
    if (!isShown && !facts.length) return []
    return [
      {
        text: isShown ? row.text : '',
        // Illnesses are answered one by one; their heading sums them up.
        status: isShown && (!isHeading || statusOf(row)) ? statusOf(row) : undefined,
        isSettled: isHeading,
        isFollowUp: Boolean(parent),
        details: facts.length ? [{ title: '', facts }] : [],
      },
    ]
  }

  return questions.flatMap((question) => [
    ...answered(question, question),
    ...question.followUps.flatMap((row) => answered(row, {}, question)),
  ])
}

/** What applicant and insured have explained, with the photos. */
function remarks({ answers, photos }: Application): AnsweredSection[] {
  const said = ['投/被保人', '投保人', '被保人'].flatMap((whose, number) => {
    const remark = answers.findLast(
      (answer) => sameCode(answer.problemType, -1) && sameCode(answer.serialNumber, number),
    )
    return remark?.problemText ? [{ text: whose, lines: [remark.problemText], details: [] }] : []
  })
  return said.length ? [{ key: 'remarks', title: '客户补充说明', questions: said, photos }] : []
}

/** Applicant and insured answer side by side; here one follows the other. */
export default function readDualNotice(application: Application): AnsweredSection[] {
  const insured = { key: 'insured', title: '被保险人', questions: columnOf(application, 1) }
  return [
    { key: 'applicant', title: '投保人', questions: columnOf(application, 0) },
    ...(insuredIsApplicant(application.application) ? [] : [insured]),
    ...remarks(application),
  ]
}
