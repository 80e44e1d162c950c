import type { InsurerRule } from '@/insurers'

export default {
  salesPlace: { hosted: {} },
} satisfies InsurerRule
