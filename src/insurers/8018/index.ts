import type { InsurerRule } from '@/insurers'

export default { registerEnd: 'never' } satisfies InsurerRule
