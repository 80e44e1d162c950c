import type { NoticeAnswer } from '../application/form'
import { sameCode } from '../codes'

/**
 * A choice in the answers to a notice of which the insurer wants the number, from 1. The app keeps its position, from 0.
 */
export interface NumberedChoice {
  /** Of the question. */
  code: string
  /** Which of the details it is. */
  detail: number
  /** Left alone unless the answer is "是". */
  onlyYes?: boolean
}

function move(answer: NoticeAnswer, { detail }: NumberedChoice, by: number): NoticeAnswer {
  const details = answer.problemText?.split('#') ?? []
  if (detail < details.length) details[detail] = String(Number(details[detail]) + by)
  return { ...answer, problemText: details.join('#') }
}

const moveAll = (answers: NoticeAnswer[], choices: NumberedChoice[], by: number) =>
  answers.map((answer) => {
    const choice = choices.find(({ code }) => code === answer.problemNo)
    const stays = !choice || (choice.onlyYes && !sameCode(answer.problemStatus, 1))
    return stays ? answer : move(answer, choice, by)
  })

/** The answers as the insurer wants them. */
export const numbered = (answers: NoticeAnswer[], choices: NumberedChoice[]) => moveAll(answers, choices, 1)

/** Submitted answers as the app keeps them. */
export const positioned = (answers: NoticeAnswer[], choices: NumberedChoice[]) => moveAll(answers, choices, -1)
