import { namedCodes } from '@/domain/codes'
import type { InsurerRule } from '@/insurers'

export default {
  relations: namedCodes('07 配偶 | 24 父母 | 25 子女 | 05 祖孙'),
  idTypes: namedCodes('0 身份证 | 5 户口簿 | 2 军官证 | G 港澳居民来往内地通行证 | T 台湾居民来往大陆通行证'),
  presetOccupations: [
    { from: 0, to: 3, name: '学龄前儿童' },
    { from: 8, to: 16, name: '一般学生' },
  ],
  oldestWaived: 60,
  bankRegions: '3',
  takesNoRevision: true,
  notice: {
    products: [
      'b4e5e7e42f854cad8382ffca5f3f2f68',
      'bb298bccb9644b6899ad2c886df6ebc3',
      '546e00eaaaac4ff79fa845de0b6d39a8',
      'b3cc376050554102a0cd10d2a6e770b1',
      '4ec6104dfe7c42cd80f9c9d1ec3fc614',
      'c940131af6404857a998efe639edbc30',
      '0a93e2c608014885a113e72b7fbfcdd9',
    ],
  },
} satisfies InsurerRule
