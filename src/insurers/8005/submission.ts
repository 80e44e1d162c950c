import type { InsurerSubmission } from '@/insurers/submissions'

/** The source of the income. */
export default {
  choices: () => [{ code: 'P501', detail: 1, onlyYes: true }],
} satisfies InsurerSubmission
