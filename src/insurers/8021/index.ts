import type { InsurerRule } from '@/insurers'

export default { beneficiaries: 4, registerEnd: 'majority', sharesSigningPage: true } satisfies InsurerRule
