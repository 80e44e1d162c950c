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
} satisfies InsurerRule
