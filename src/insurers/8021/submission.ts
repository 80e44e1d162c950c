import type { NoticeAnswer } from '@/domain/application/form'
import type { InsurerSubmission } from '@/insurers/submissions'

/** Where the notice asks for the income. With a financial part, 2-001 is about smoking. */
const incomeCode = (answers: NoticeAnswer[]) =>
  answers.some(({ problemNo }) => problemNo === '1-001') ? '1-001' : '2-001'

/** The source of the income, and what somebody is to an employee of the insurer. */
export default {
  choices: (answers) => [
    { code: incomeCode(answers), detail: 1 },
    { code: 'SD-02', detail: 0, onlyYes: true },
    { code: 'HN-03', detail: 0, onlyYes: true },
  ],
} satisfies InsurerSubmission
