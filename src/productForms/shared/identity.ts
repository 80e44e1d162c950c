import type { Answers, Field } from '@/domain/productForms/fields'

/* Who somebody is, as the health forms ask it. */

export const name: Field = { title: '姓名', key: 'name' }

/** `follow` says what is read in a right number. */
export const idNumber = (follow: (answers: Answers) => void, isChecked?: (answers: Answers) => boolean): Field => ({
  title: '证件号',
  key: 'idNo',
  kind: 'idNumber',
  isChecked,
  fault: '投保人的证件号格式不正确格式不正确',
  follow,
})

export const age: Field = { title: '年龄', key: 'age', hint: '自动填写', isFixed: true, isOptional: () => true }
