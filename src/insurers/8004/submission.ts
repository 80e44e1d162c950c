import { selfFlags } from '@/handover'
import type { InsurerSubmission } from '@/insurers/submissions'

/** Whether the agent is related to the applicant, which the insurer's trial has asked. */
export default {
  additions: (storage) => ({ selfFlag: storage.get('xintaiSelfFlag') || 'N' }),
  keep(storage) {
    const selfFlag = storage.get('xintaiSelfFlag')
    return (id) => selfFlags.write({ ...selfFlags.read(), [id]: selfFlag })
  },
} satisfies InsurerSubmission
