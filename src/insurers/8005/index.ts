import type { InsurerRule } from '@/insurers'

export default {
  beneficiaries: 3,
  presetOccupations: [
    { from: 0, to: 5, name: '学龄前儿童' },
    { from: 6, to: 15, name: '一般学生' },
  ],
  notice: { products: ['d53d6d79f1a54423921de8de535e4c14'] },
} satisfies InsurerRule
