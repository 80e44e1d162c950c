import type { InsurerRule } from '@/insurers'

export default {
  salesPlace: { ownPages: 'shareable' },
} satisfies InsurerRule
