import { namedCodes } from '@/domain/codes'
import { todayText } from '@/domain/date'
import { writeJson } from '@/domain/json'
import { endOfCover, unpadded, type FormApplication } from '@/domain/productForms/application'
import { isMissing, type Field } from '@/domain/productForms/fields'
import { clientList } from '@/domain/productForms/submission'
import { email, mobile } from './contact'
import type { ProductForm } from '..'

/* What the accident forms of insurer 8066 have in common. */

export const insured: Field[] = [
  {
    title: '与投保人的关系',
    key: 'clientType',
    kind: 'choice',
    options: namedCodes('1 本人 | 2 子女 | 3 配偶 | 4 父母'),
  },
  { title: '姓名', key: 'name' },
  { title: '身份证件号', key: 'idNo', kind: 'idNumber' },
]

export const occupation: Field = {
  title: '职业',
  key: 'jobCode',
  kind: 'occupation',
  hint: '请选择职业',
  prices: 'search',
}

export const accident = {
  cover: { from: [0, 90], days: 365, titles: { start: '保险起期' } },
  applicant: [
    { title: '姓名', key: 'name' },
    // Marked when it is wrong, but taken.
    { title: '身份证号码', key: 'idNo', kind: 'idNumber' },
    mobile('手机号码'),
    email('邮箱', '电子邮箱格式不正确'),
  ],
  relation: 'clientType',
  askedOfApplicant: ['jobCode'],
  applicantFault: (field, answers, whose) => (isMissing(field, answers) ? `请输入${whose}的${field.title}` : undefined),
  legalBeneficiaries: true,
  premium: 'mainRisk',
  path: '/api/guoren/addPolicy',
  // Without the address of its payment nobody can pay it.
  verdict: ({ type, message }) => (message ? type : ''),
  pay: { by: 'card', address: ({ message }) => message, isOnlyHere: true },
} satisfies Partial<ProductForm>

/** `contact`: every insured person is sent with the applicant's phone and e-mail. */
export function accidentBody(application: FormApplication, contact: string[] = []) {
  const { product, start } = application
  const { id: productId, prodCode, prodName, mainRisk, additionalRiskList } = product
  const withContact = (applicant: Record<string, string>) =>
    Object.fromEntries(contact.map((key) => [key, applicant[key]]))
  const jobOf = (answers: Record<string, string>) => ('jobCode' in answers ? { jobCode: answers.jobCode } : {})
  return {
    productId,
    // A day that was picked goes out as the picker writes it.
    cvaliDate: start === todayText() ? unpadded(start) : start,
    endDate: unpadded(endOfCover(application)),
    apiZhonganClientList: clientList(application, {
      self: (applicant, { answers }) => ({ ...jobOf(answers), ...withContact(applicant) }),
      insured: withContact,
    }),
    prodCode,
    prodName,
    insuredTwomessage: writeJson({ mainRisk, additionalRiskList }),
  }
}
