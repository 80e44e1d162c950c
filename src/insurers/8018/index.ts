import type { InsurerRule } from '@/insurers'

export default {
  registerEnd: 'never',
  notice: {
    products: [
      '3d5e5e1bf1364c998d172362623f37e4',
      'de479ae2dcf049b59db8f93ede99b179',
      '1f24ec56f8f241f8b1af762d63cf1023',
      '46f1d8702ee14234a349950462ef2692',
      'c63ce5520eab4995bc95072ef30486f9',
      '5767c6c36ecd49308d8b67688bb026f8',
      'd15325df1e9346f09a7d03f71539fbbc',
      '89a8b41c60f94d1387adbd791d653bd7',
      'e3da7dcfc97a4fd9b75b0fdd55a8a97c',
    ],
  },
} satisfies InsurerRule
