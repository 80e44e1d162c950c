import { addEntry, choose, decide } from '@/domain/notice/answering'
import { blankDetails, type Answers } from '@/domain/notice/answers'
import { typedDetail, type Asked } from '@/domain/notice/checks'
import type { Notice } from '@/domain/notice/notice'
import type { Page } from '@/page'
import { toast } from '@/prompts'
import { hideBoard, tapDone } from '@/platform/keyboard'

export type Answering = ReturnType<typeof useAnswering>

/** What the agent does with questions. `details` are the question's own, or those of an added entry. */
export function useAnswering(page: Pick<Page, 'ask' | 'tell'>, { objection }: Notice, answers: Answers) {
  /** The agent has been told something of what they typed. */
  let remarked = false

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
      else if (status === '1' && question.advice) page.tell(question.advice, '提示')
    },

    enter(asked: Asked, details: string[], at: number, text: string) {
      details[at] = text
      const remark = asked.question.inputs[at].rule?.remark?.(typedDetail(asked, at, details))
      if (!remark) return
      if (remark.refused) details[at] = ''
      remarked = true
      if (remark.dialog) tapDone().then(() => page.tell(remark.text, '提示'))
      else toast(remark.text)
    },

    choose({ question }: Asked, details: string[], at: number, position: number) {
      choose(question, details, at, position)
    },

    addEntry(asked: Asked) {
      if (mayAffirm(asked)) addEntry(asked.question, asked.answer)
    },

    /** The field that still has the keyboard counts. False when there is something to read of it first. */
    leaveField() {
      remarked = false
      hideBoard()
      return !remarked
    },

    /** What has been filled in doesn't go by a slip of the finger. */
    async removeEntry({ question, answer }: Asked, index: number) {
      hideBoard()
      const entry = answer.entries[index]
      const blank = blankDetails(question)
      const isFilled = entry.some((detail, at) => detail !== blank[at])
      if (isFilled && !(await page.ask({ text: `您确定要删除新增第${index + 1}项吗？` }))) return
      answer.entries = answer.entries.filter((one) => one !== entry)
    },
  }
}
