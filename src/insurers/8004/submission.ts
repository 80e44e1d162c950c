import { notes } from '@/handover'
import type { InsurerSubmission } from '@/insurers/submissions'

/** Whether the agent is related to the applicant, which the insurer's trial has asked. */
export default {
  additions: ({ xintaiSelfFlag }) => ({ selfFlag: xintaiSelfFlag.read() || 'N' }),
  keep({ xintaiSelfFlag }) {
    const selfFlag = xintaiSelfFlag.read()
    return (id) => notes.selfFlags.keep(id, selfFlag)
  },
} satisfies InsurerSubmission
