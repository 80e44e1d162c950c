import type { InsurerSubmission } from '@/insurers/submissions'

/** The agent's report. */
export default {
  choices: () => ['D1', 'D2', 'D3'].map((code) => ({ code, detail: 0 })),
} satisfies InsurerSubmission
