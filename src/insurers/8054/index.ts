import type { InsurerRule } from '@/insurers'

export default {
  salesPlace: { hosted: { as: 'shared' } },
} satisfies InsurerRule
