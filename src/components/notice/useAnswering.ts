import { addEntry, choose, decide } from '@/domain/notice/answering'
import { blankDetails, type Answers } from '@/domain/notice/answers'
import { typedDetail, type Asked } from '@/domain/notice/checks'
import type { Notice } from '@/domain/notice/notice'
import { ask, toast, tell } from '@/prompts'
import { hideBoard, tapDone } from '@/platform/keyboard'

export type Answering = ReturnType<typeof useAnswering>

/** What the agent does with questions. `details` are the question's own, or those of an added entry. */
export function useAnswering({ objection }: Notice, answers: Answers) {
  let told: Promise<unknown> = Promise.resolve()

  /** Tells why not, if something stands against it. */
  function mayAffirm({ question }: Asked) {
    const reason = objection?.(question, answers)
    if (reason) toast(reason)
    return !reason
  }

  return {
    decide(asked: Asked, status: '1' | '0') {
      const { question, answer } = asked
      if (status === '1' && !mayAffirm(asked)) return
      const refusal = decide(question, answer, status)
      if (refusal) toast(refusal)
      else if (status === '1' && question.advice) tell(question.advice, '提示')
    },

    enter(asked: Asked, details: string[], at: number, text: string) {
      details[at] = text
      const remark = asked.question.inputs[at].rule?.remark?.(typedDetail(asked, at, details))
      if (!remark) return
      if (remark.refused) details[at] = ''
      if (remark.dialog) told = tapDone().then(() => tell(remark.text, '提示'))
      else toast(remark.text)
    },

    choose({ question }: Asked, details: string[], at: number, position: number) {
      choose(question, details, at, position)
    },

    addEntry(asked: Asked) {
      if (mayAffirm(asked)) addEntry(asked.question, asked.answer)
    },

    /** Once the agent has acknowledged what there was to say of a detail. */
    told: () => told,

    /** What has been filled in doesn't go by a slip of the finger. */
    async removeEntry({ question, answer }: Asked, index: number) {
      hideBoard()
      const entry = answer.entries[index]
      const blank = blankDetails(question)
      const isFilled = entry.some((detail, at) => detail !== blank[at])
      if (isFilled && !(await ask({ text: `您确定要删除新增第${index + 1}项吗？` }))) return
      answer.entries = answer.entries.filter((one) => one !== entry)
    },
  }
}
