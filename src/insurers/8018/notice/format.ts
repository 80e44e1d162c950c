import { firstAnswer } from '@/domain/notice/answers'
import { joined, type AnswerFormat } from '@/domain/notice/format'

const single = joined('?!')

/** Further entries are answers of their own, behind their question: "7", "7.1", "7.2". */
export const format: AnswerFormat = {
  write(question, answer) {
    const entries = answer.status === '1' ? answer.entries : []
    return [answer.details, ...entries].flatMap((details, number) => {
      const code = number ? `${question.code}.${number}` : question.code
      return single.write({ ...question, code }, { ...answer, details })
    })
  },
  read(question, records) {
    const added = records.filter(({ problemNo }) => question.repeats && problemNo.startsWith(`${question.code}.`))
    const entries = added.map((record) => single.read({ ...question, code: record.problemNo }, [record])!.details)
    // They count also where the question itself has no answer.
    const answer = single.read(question, records) ?? (added.length ? firstAnswer(question) : undefined)
    return answer && { ...answer, entries }
  },
}
