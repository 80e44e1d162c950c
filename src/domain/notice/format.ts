import type { NoticeAnswer } from '../application/form'
import type { Answer } from './answers'
import type { Question } from './question'

/** A record but for whose answer it is. */
type Written = Omit<NoticeAnswer, 'problemType'>

/** How answers stand in an application. Written by the notice, read by the pages that show them again. */
export interface AnswerFormat {
  /** A question with a code gives one record, or several. */
  write(question: Question, answer: Answer): Written[]
  /** From all records of the person; undefined when none tells of the question. */
  read(question: Question, records: Written[]): Answer | undefined
}

const wide = (text: string) => text.replace(/[!-~]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) + 0xfee0))

/**
 * The details of a "是" in one text, one after the other; added entries behind them. Separators that were typed are
 * written full-width, or what is behind them would move.
 */
export function joined(separator: string, entrySeparator?: string): AnswerFormat {
  const separators = [separator, ...(entrySeparator ? [entrySeparator] : [])]
  const clean = (detail: string) => separators.reduce((text, sign) => text.replaceAll(sign, wide), detail)
  const join = (details: string[]) => details.map(clean).join(separator)

  return {
    write({ code }, { status, details, entries }) {
      const sets = entrySeparator ? [details, ...entries] : [details]
      const problemText = status === '1' ? sets.map(join).join(entrySeparator) : ''
      return [{ problemNo: code!, problemStatus: status, problemText }]
    },
    read(question, records) {
      const record = records.findLast(({ problemNo }) => problemNo === question.code)
      if (!record) return
      const { problemStatus, problemText = '' } = record
      const sets = entrySeparator && question.repeats ? problemText.split(entrySeparator) : [problemText]
      const [details, ...entries] = sets.map((set) => {
        const parts = set.split(separator)
        return question.inputs.map((_, position) => parts[position] ?? '')
      })
      return { status: String(problemStatus), details, entries }
    },
  }
}
