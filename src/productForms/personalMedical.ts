import { serviceRoot } from '@/config'
import { namedCodes } from '@/domain/codes'
import { writeJson } from '@/domain/json'
import { endOfCover, isApplicant } from '@/domain/productForms/application'
import { applicantFilled, applicantFormats, insuredFilled } from '@/domain/productForms/checks'
import { chosenPosition, sentAnswers, type Field } from '@/domain/productForms/fields'
import { chooseAt, isOn, parametersOf } from '@/domain/trial/choices'
import type { Product } from '@/domain/trial/product'
import type { FormOf } from '.'
import { email, mobile } from './shared/contact'
import { yearFromTomorrow } from './shared/cover'
import { payAddress } from './shared/payAddress'

const socialSecurity = 'cc2f8ce04e4241f9bdba145a22da4fa4'

const securityOf = ({ mainRisk }: Pick<Product, 'mainRisk'>) =>
  parametersOf(mainRisk).find(({ id }) => id === socialSecurity)

/** Begins as the agent has chosen it on the product's page. */
function security(key: string, codes: string, product: Product): Field {
  const options = namedCodes(codes)
  const position = securityOf(product)?.optionList.findIndex(({ checked }) => isOn(checked)) ?? 0
  return { title: '有无社保', key, kind: 'choice', options, usual: options[position]?.name, prices: true }
}

const payerFields: Field[] = [
  { title: '姓名', key: 'appntName', card: 'appntIdno' },
  // Marked when it is wrong, but taken.
  { title: '身份证', key: 'appntIdno', kind: 'idNumber' },
  mobile('手机号码', 'appntPhone'),
  email('邮箱', undefined, 'appntEmail'),
]

const personFields: Field[] = [
  {
    title: '与投保人的关系',
    key: 'relation',
    kind: 'choice',
    options: namedCodes('01 同投保人 | 50 父母 | 10 配偶 | 40 子女'),
  },
  { title: '姓名', key: 'insureName', card: 'insureIdno' },
  { title: '身份证件号', key: 'insureIdno', kind: 'idNumber' },
  mobile('手机号码', 'insuredPhone'),
  email('邮箱', undefined, 'insureEmail'),
]

/** Hospital costs of one person. */
const personalMedical: FormOf = (product) => ({
  cover: yearFromTomorrow,
  applicant: [...payerFields, security('appntMedicareInd', '1 有社保 | 0 无社保', product)],
  // Not the applicant's codes.
  insured: [...personFields, security('shebao', '01 有社保 | 50 无社保', product)],
  relation: 'relation',
  most: 1,
  onlyPerson: '被保人',
  prepare(risks, { answers }, { form, applicant }) {
    const parameter = securityOf(risks)
    const position = isApplicant(form, answers)
      ? chosenPosition(form.applicant, applicant, 'appntMedicareInd')
      : chosenPosition(form.insured, answers, 'shebao')
    if (parameter) chooseAt(parameter, position)
  },
  checks: [applicantFilled, applicantFormats(), insuredFilled],
  path: '/api/new/addPolicy',
  body(application) {
    const { form, start, applicant, insured } = application
    const [{ answers, priced }] = insured
    const payer = sentAnswers(form.applicant, applicant)
    const self = {
      relation: '01',
      insureName: payer.appntName,
      insureIdno: payer.appntIdno,
      insuredPhone: payer.appntPhone,
      insureEmail: payer.appntEmail,
    }
    const person = isApplicant(form, answers) ? self : sentAnswers(form.insured, answers)
    return {
      productId: product.id,
      cvaliDate: start,
      endDate: endOfCover(application),
      apiInsuredNewAppnt: { ...payer, appntIdtype: '01' },
      apiInsuredNewInsureList: [{ ...person, insureIdtype: '01', riskJson: writeJson(priced) }],
    }
  },
  pay: {
    by: 'browser',
    // The service gives the values as they stand in the address.
    address({ familyQuestionnaireId, zaOrderNo, redirectPage, productCode, insuredUrl }) {
      if (!insuredUrl) return payAddress(undefined)
      return (
        `${serviceRoot}/YTPay/index.html?checkNo=${familyQuestionnaireId}&payApplyNo=${zaOrderNo}` +
        `&timeStamp=${redirectPage}&sign=${productCode}&payUrl=${insuredUrl}`
      )
    },
  },
})
export default personalMedical
