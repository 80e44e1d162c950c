import type { NoticeAnswer } from '@/domain/application/form'
import type { InsurerSubmission } from '@/insurers/submissions'

/** The longer notice asks about finances, from 1-001 on, which is the income. The other one begins with it, as 2-001. */
export const hasFinances = (answers: NoticeAnswer[]) => answers.some(({ problemNo }) => problemNo === '1-001')

export default {
  choices: (answers) => [
    // Where the income comes from.
    { code: hasFinances(answers) ? '1-001' : '2-001', detail: 1 },
    // What somebody is to an employee of the insurer.
    { code: 'SD-02', detail: 0, onlyYes: true },
    { code: 'HN-03', detail: 0, onlyYes: true },
  ],
} satisfies InsurerSubmission
