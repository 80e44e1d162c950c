import type { InsurerRule } from '@/insurers'

export default {
  salesPlace: { ownPages: 'shared' },
} satisfies InsurerRule
