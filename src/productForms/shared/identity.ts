import { namedCodes } from '@/domain/codes'
import type { Answers, Field } from '@/domain/productForms/fields'

/* Who somebody is, as the health forms ask it. */

export const relation: Field = {
  title: '与投保人的关系',
  key: 'clientType',
  kind: 'choice',
  options: namedCodes('1 本人 | 2 配偶 | 3 子女 | 4 父母'),
}

export const name: Field = { title: '姓名', key: 'name' }

/** `follow` says what is read in a right number. */
export const idNumber = (follow?: (answers: Answers) => void, isChecked?: (answers: Answers) => boolean): Field => ({
  title: '证件号',
  key: 'idNo',
  kind: 'idNumber',
  isChecked,
  fault: '投保人的证件号格式不正确格式不正确',
  follow,
})

export const age: Field = {
  title: '年龄',
  key: 'age',
  bornOn: 'birthday',
  hint: '自动填写',
  isFixed: true,
  isOptional: () => true,
}
