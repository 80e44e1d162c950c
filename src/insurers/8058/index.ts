import type { InsurerRule } from '@/insurers'

export default {
  salesPlace: { hosted: { as: 'shareable' } },
} satisfies InsurerRule
