import type { AnswerFormat } from '@/domain/notice/format'

/**
 * The question's own record holds the detail without a code; those with a code follow as records of their own. All keep
 * their texts on a "否".
 */
export const codedDetails: AnswerFormat = {
  write({ code, inputs, for: group }, { status, details }) {
    const plain = inputs.findIndex((input) => !input.code)
    const own = { problemNo: code!, problemStatus: status, problemText: details[plain] ?? '' }
    const coded = inputs.flatMap((input, at) => {
      if (!input.code) return []
      // What only women or small children are asked counts as told once something is.
      const problemStatus = group ? (details[at] ? '1' : '0') : status
      return [{ problemNo: input.code, problemStatus, problemText: details[at] }]
    })
    return [own, ...coded]
  },
  read({ code, inputs }, records) {
    const find = (code?: string) => records.findLast(({ problemNo }) => problemNo === code)
    const own = find(code)
    if (!own) return
    const details = inputs.map((input) => find(input.code ?? code)?.problemText ?? '')
    return { status: String(own.problemStatus), details, entries: [] }
  },
}
