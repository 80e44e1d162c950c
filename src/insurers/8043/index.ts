import { namedCodes } from '@/domain/codes'
import type { InsurerRule } from '@/insurers'

export default {
  relations: namedCodes('01 配偶 | 03 父亲 | 04 母亲 | 05 子女'),
  signsForUnderwriters: true,
} satisfies InsurerRule
