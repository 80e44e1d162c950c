import { namedCodes } from '@/domain/codes'
import { coverDays } from '@/domain/productForms/application'
import { applicantFilled, applicantFormats, insuredFilled, personsDiffer } from '@/domain/productForms/checks'
import { readNumber, type Field } from '@/domain/productForms/fields'
import { clientList } from '@/domain/productForms/submission'
import type { FormOf } from '.'
import { email, mobile } from './shared/contact'
import { familyHealth, idType, unconcerned } from './shared/familyHealth'
import { idNumber, name, relation } from './shared/identity'

const number = idNumber(readNumber('idNo', 'gender', 'birthday'))
const sex: Field = { title: '性别', key: 'gender', kind: 'choice', options: namedCodes('1 男 | 2 女') }
const birthday: Field = { title: '出生日期', key: 'birthday', kind: 'day', hint: '请选择出生日期', isFixed: true }
const occupation: Field = { title: '职业', key: 'jobCode', kind: 'occupation', hint: '请选择职业' }

/** Serious illnesses of one year, for any number of persons, who pay less together. */
const yearlyIllness: FormOf = () => ({
  ...familyHealth,
  cover: { ...familyHealth.cover, from: [8, 365] },
  applicant: [name, idType, number, { ...sex, isFixed: true }, birthday, mobile('手机号码'), email('电子邮箱')],
  insured: [relation, name, occupation, idType, number, sex, birthday],
  askedOfApplicant: ['jobCode'],
  discounts: ['1', '0.9', '0.85'],
  checks: [applicantFilled, applicantFormats(), insuredFilled, personsDiffer],
  body: (application) => ({
    productId: application.product.id,
    ...coverDays(application),
    apiZhonganClientList: clientList(application, {
      self: ({ idType, birthday, gender }, { answers: { jobCode } }) => ({
        idType,
        birthday,
        gender,
        jobCode,
        ...unconcerned,
      }),
      insured: () => unconcerned,
    }),
  }),
})
export default yearlyIllness
