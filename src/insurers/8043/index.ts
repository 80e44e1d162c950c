import { namedCodes } from '@/domain/codes'
import type { InsurerRule } from '@/insurers'

export default {
  relations: namedCodes('01 配偶 | 03 父亲 | 04 母亲 | 05 子女'),
  signsForUnderwriters: true,
  notice: { title: '告知信息', products: ['0c6788b79d574f789eeb0deb51f58b67'] },
} satisfies InsurerRule
