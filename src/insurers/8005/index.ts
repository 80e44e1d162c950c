import type { InsurerRule } from '@/insurers'

export default {
  beneficiaries: 3,
  presetOccupations: [
    { from: 0, to: 5, name: '学龄前儿童' },
    { from: 6, to: 15, name: '一般学生' },
  ],
} satisfies InsurerRule
