import { formats, type Field } from '@/domain/productForms/fields'

/* The applicant's phone and e-mail, as nearly every form asks them. */

export const mobile = (title: string, key = 'phone'): Field => ({
  title,
  key,
  format: formats.mobile,
  fault: '投保人手机号格式不正确',
  keyboard: 'tel',
})

export const email = (title: string, fault = '投保人电子邮箱格式不正确', key = 'email'): Field => ({
  title,
  key,
  format: formats.email,
  fault,
  keyboard: 'email',
})
