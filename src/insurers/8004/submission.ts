import { selfFlags } from '@/handover'
import type { InsurerSubmission } from '@/insurers/submissions'

/** Whether the agent is related to the applicant, which the insurer's trial has asked. */
export default {
  additions: (storage) => ({ selfFlag: storage.get('xintaiSelfFlag') || 'N' }),
  keep: (id, storage) => selfFlags.write({ ...selfFlags.read(), [id]: storage.get('xintaiSelfFlag') }),
} satisfies InsurerSubmission
