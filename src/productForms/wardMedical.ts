import { namedCodes, sameCode, type Code } from '@/domain/codes'
import { birthdayIn, isMansNumber } from '@/domain/idNumber'
import { coverDays, type FormApplication } from '@/domain/productForms/application'
import { applicantFilled, applicantFormats, insuredFilled } from '@/domain/productForms/checks'
import { isMissing, readNumber, sentAnswers, type Answers, type Field } from '@/domain/productForms/fields'
import { clientList, type NoticeTools } from '@/domain/productForms/submission'
import { productRule } from '@/domain/productRules'
import { isChosen } from '@/domain/trial/choices'
import type { Product } from '@/domain/trial/product'
import { serviceRoot } from '@/config'
import { todayText } from '@/domain/date'
import { withToken } from '@/session'
import type { FormOf, ProductForm } from '.'
import { email, mobile } from './shared/contact'
import { age, idNumber, name } from './shared/identity'
import { payAddress } from './shared/payAddress'

const plan = 'ac023ad91d214c84b4530fcf2bc0d16d'
const socialSecurity = '1d9cb26b58ce4933b9789ca943da8225'

const province: Field = { title: '所在地', key: 'province', kind: 'place', hint: '请选择所在地' }
const address: Field = { title: '详细地址', key: 'address' }

/** How long the paper is valid. Only the date tells the insurer: both options have one code. */
const isLasting = ({ idTypeIsLong }: Answers) => idTypeIsLong === '是'
const lasting: Field = {
  title: '证件是否长期',
  key: 'idTypeIsLong',
  kind: 'choice',
  options: namedCodes('I 是 | I 否'),
  usual: '否',
  follow: (answers) => (answers.validate = isLasting(answers) ? '9999-12-31' : ''),
}
const lastDay: Field = {
  title: '证件结束日期',
  key: 'validate',
  kind: 'day',
  hint: '请选择日期',
  days: () => ({ earliest: todayText() }),
  isAsked: (answers) => !isLasting(answers),
}

const applicant: Field[] = [
  name,
  { title: '证件类型', key: 'idType', kind: 'choice', options: namedCodes('01 身份证') },
  idNumber(readNumber('idNo', 'birthday')),
  age,
  mobile('手机号码'),
  email('电子邮箱'),
  province,
  address,
  lasting,
  lastDay,
]

const number = /^\s*[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?\s*$/i
const measure = (title: string, key: string, [least, most]: [number, number]): Field => ({
  title,
  key,
  keyboard: 'decimal',
  format: number,
  misfit: (text) => (Number(text) < least || Number(text) > most ? `范围是${least}~${most}` : undefined),
})

const insuredFields = (product: Product): Field[] => [
  {
    title: '与投保人的关系',
    key: 'clientType',
    kind: 'choice',
    options: namedCodes('00 本人 | 01 配偶 | 02 子女 | 03 父母'),
  },
  name,
  {
    title: '证件类型',
    key: 'idType',
    kind: 'choice',
    options: namedCodes('01 身份证 | 02 户口本'),
    follow: (answers) => (answers.idNo = ''),
  },
  idNumber(readNumber('idNo', 'birthday', 'gender')),
  { title: '出生日期', key: 'birthday', kind: 'day', hint: '自动填写', isFixed: true },
  age,
  { title: '性别', key: 'gender', kind: 'choice', options: namedCodes('0 男 | 1 女'), isFixed: true },
  mobile('手机号码'),
  province,
  address,
  lasting,
  { ...lastDay, isOptional: ({ idType }) => idType === '身份证' },
  {
    title: '有无社保',
    key: 'isInsure',
    kind: 'choice',
    options: namedCodes('N 无 | Y 有'),
    prices: true,
    advise: ({ isInsure }) => (isInsure === '有' ? adviceOn(product) : undefined),
  },
  measure('身高(厘米)', 'height', [30, 280]),
  measure('体重(公斤)', 'weight', [20, 180]),
  { title: '职业', key: 'jobCode', kind: 'occupation', hint: '请选择职业' },
]

/** Some wards don't take the card of the social security. */
function adviceOn({ id, mainRisk }: Product) {
  const { when, text } = productRule(id).advice!
  return when[plan].some((option) => isChosen(mainRisk, plan, option)) ? text : undefined
}

/** An insured applicant is asked less, in other words. */
const applicantFault: ProductForm['applicantFault'] = (field, answers, whose) => {
  if (isMissing(field, answers)) return `请${field.kind === 'occupation' ? '选择' : '输入'}${whose}的${field.title}`
  const isTyped = 'format' in field && field.format
  return isTyped && !isTyped.test(answers[field.key]) ? `${whose}的${field.title}只能输入数字` : undefined
}

function bodyOf(application: FormApplication) {
  const { form, product, applicant, query } = application
  const told = { birthday: birthdayIn(applicant.idNo), gender: isMansNumber(applicant.idNo) ? '0' : '1' }
  return {
    productId: product.id,
    ...coverDays(application),
    questionnaireId: query.questionnaireId ?? '',
    apiZhonganClientList: clientList(application, {
      applicant: { provinceP: applicant.province, ...told },
      self({ idType, phone, email, province, address, validate }, { answers }) {
        const { isInsure, height, weight, jobCode } = sentAnswers(form.insured, answers)
        const copied = { idType, phone, email, province, address, validate, ...told }
        return { ...copied, clientType: '00', isInsure, height, weight, jobCode }
      },
    }),
  }
}

/** The insurer grades the illnesses of one person on a page of its own, with the application waiting for it. */
async function concern(application: FormApplication, { tell, sale, openNotice }: NoticeTools) {
  if (application.insured.length > 1) await tell('健康告知中存在是，家庭单不允许投保。', '提示')
  else {
    sale.FXSunInfo.write(bodyOf(application))
    openNotice(withToken(`${serviceRoot}/FXInform/index.html`))
  }
  return false
}

interface PayReply {
  /** 0: there is an address. */
  type?: Code
  appntShareUrl?: string
  message?: string
}

/** Medical care of a family, in the wards that were chosen on the product's page. */
const wardMedical: FormOf = (product) => ({
  cover: { from: [1], days: 364, isUnpadded: true, titles: { start: '生效日期', term: '保险期间' } },
  applicant,
  insured: insuredFields(product),
  relation: 'clientType',
  askedOfApplicant: ['isInsure', 'height', 'weight', 'jobCode'],
  applicantFault,
  parameters: { [socialSecurity]: 'isInsure' },
  checks: [applicantFilled, applicantFormats(), insuredFilled],
  consent: { sentence: '本人已阅读并同意' },
  notice: {
    concern,
    resume: {
      kept: 'FXSunInfo',
      complete: (application, { serialNo = '', GradedHealthNoticeSerialNo: questionnaireId = '' }) => ({
        ...application,
        serialNo,
        questionnaireId,
      }),
    },
  },
  unconfirmed: true,
  path: '/api/insured/insertFuxing',
  body: bodyOf,
  pay: {
    by: 'browser',
    isOnlyHere: true,
    async address({ insureId }, { service }) {
      const reply = await service.form<PayReply | undefined>('/api/insured/getPayUrl', { insuredId: insureId })
      const { type, appntShareUrl, message } = reply?.data ?? {}
      return reply && payAddress(sameCode(type, 0) ? appntShareUrl : undefined, message)
    },
  },
})
export default wardMedical
