import { namedCodes } from '@/domain/codes'
import { birthdayIn, isRightIdNumber } from '@/domain/idNumber'
import { birthdayOf, endOfCover, type FormApplication } from '@/domain/productForms/application'
import { applicantFilled, applicantFormats, insuredFilled } from '@/domain/productForms/checks'
import { clientList } from '@/domain/productForms/submission'
import { chosenOption, parametersOf } from '@/domain/trial/choices'
import type { Product } from '@/domain/trial/product'
import type { FormOf } from '.'
import { email, mobile } from './shared/contact'
import { yearFromTomorrow } from './shared/cover'

const socialSecurity = '981aa15ac13245789c8b53c93171d997'

/** Whether the agent has chosen the price for a single person. */
function isForOne({ mainRisk }: Product) {
  const parameter = parametersOf(mainRisk).find(({ id }) => id === '3332aa137cc746d7abd57907e1f8ce37')
  const chosen = parameter && chosenOption(parameter)
  return chosen !== undefined && chosen.id !== 'f04ddc0ba2eb4a0b8d111ed544fdb3d7'
}

/** The persons, whose premiums this service finds among their risks. */
function clientsOf(application: FormApplication) {
  const identified = { identity: '1', idType: '01' }
  const { idNo } = application.applicant
  const clients = clientList(application, {
    applicant: { identity: '0', idType: '01', birthday: isRightIdNumber(idNo) ? birthdayIn(idNo) : '' },
    self: ({ phone }, person) => ({ phone, ...identified, birthday: birthdayOf(application, person) }),
    insured: (_, person) => ({ ...identified, birthday: birthdayOf(application, person) }),
  })
  for (const client of clients) delete client.computeResult
  return clients
}

/** Visits to the doctor, for one person or the family. */
const outpatient: FormOf = (product) => ({
  cover: yearFromTomorrow,
  applicant: [
    { title: '姓名', key: 'name' },
    // Marked when it is wrong, but taken.
    { title: '身份证', key: 'idNo', kind: 'idNumber' },
    mobile('手机号码'),
    email('邮箱'),
  ],
  insured: [
    {
      title: '与投保人的关系',
      key: 'clientType',
      kind: 'choice',
      options: namedCodes('1 本人 | 2 子女 | 3 配偶 | 4 父母'),
    },
    { title: '姓名', key: 'name' },
    { title: '身份证件号', key: 'idNo', kind: 'idNumber' },
    mobile('手机号码'),
    { title: '有无社保', key: 'isInsure', kind: 'choice', options: namedCodes('1 有 | 0 无'), prices: true },
  ],
  relation: 'clientType',
  askedOfApplicant: ['isInsure'],
  most: isForOne(product) ? 1 : 5,
  legalBeneficiaries: true,
  parameters: { [socialSecurity]: 'isInsure' },
  checks: [applicantFilled, applicantFormats(), insuredFilled],
  path: '/api/insured/addMoreInsured',
  body: (application) => ({
    productId: product.id,
    cvaliDate: application.start,
    endDate: endOfCover(application),
    apiZhonganClientList: clientsOf(application),
  }),
  pay: { by: 'card', address: ({ message }) => message },
})
export default outpatient
