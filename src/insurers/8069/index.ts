import type { InsurerRule } from '@/insurers'

export default {
  salesPlace: {
    hosted: {
      only: [
        '12e46080d41c403eac231ca832371bf6',
        '19196c4de9f348bdaea9fa256c043829',
        '5bdc54f302354466ac8df50c6adcd4f4',
      ],
    },
  },
} satisfies InsurerRule
