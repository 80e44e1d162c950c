import { namedCodes } from '@/domain/codes'
import { pathNames } from '@/domain/application/values'
import { isApplicant, isAskedOf, type FormApplication } from '@/domain/productForms/application'
import {
  applicantFilled,
  applicantFormats,
  formatFault,
  othersFilled,
  walk,
  type Check,
} from '@/domain/productForms/checks'
import {
  chosenPosition,
  formats,
  isMissing,
  isWrongNumber,
  sentAnswers,
  toldBy,
  type Answers,
  type Field,
  type Step,
} from '@/domain/productForms/fields'
import type { Service } from '@/domain/productForms/submission'
import { surgeries, surgeryPremium } from '@/domain/surgery'
import { shortAmount } from '@/domain/money'
import { hostedProduct } from '@/sharing'
import type { BenefitTable, FormOf, ProductForm } from '.'
import { payAddress } from './shared/payAddress'

const region = 'house_urban_area_of_china'
const hospital = 'plc_medical_medical_instituion_name'
const surgery = 'plc_medical_department'
const plan = 'plan_code_id'

const surgeryOf = (answers: Answers) => surgeries.find(({ name }) => name === answers[surgery])!

async function hospitalsOf(answers: Answers, service: Service) {
  const cityName = pathNames(answers[region]).split('-')[1] ?? ''
  const reply = await service.form<{ hospitalName: string }[]>('/renShou/selectHostByCityName', { cityName })
  return reply && (reply.data ?? []).map(({ hospitalName }) => hospitalName)
}

const gradeNames = '一级甲等 一级乙等 一级丙等 二级甲等 二级乙等 二级丙等 三级甲等 三级乙等 三级丙等 其他'
const grades = gradeNames.split(' ').map((name, position) => ({ name, code: `${name}-${31994 + position}` }))

/** What is operated, where and by whom. */
const operation: Field[] = [
  {
    title: '省市县',
    key: region,
    kind: 'place',
    hint: '请选择省市县',
    async follow(answers, service) {
      // A hospital of another city must neither stay nor come late.
      const chosen = answers[region]
      answers[hospital] = ''
      const [first = ''] = (await hospitalsOf(answers, service)) ?? []
      if (answers[region] === chosen) answers[hospital] = first
    },
  },
  {
    title: '选择医院',
    key: hospital,
    kind: 'served',
    hint: '选择省市县后，选择医院',
    async names(answers, service) {
      if (!answers[region]) return '请先选择省市县'
      const names = await hospitalsOf(answers, service)
      return names?.length === 0 ? '该地区暂无可选医院' : names
    },
  },
  {
    title: '选择手术类型',
    key: surgery,
    kind: 'choice',
    options: surgeries,
    follow: (answers) => void (answers[plan] = surgeryOf(answers).plans[0].name),
  },
  {
    title: '方案',
    key: plan,
    kind: 'choice',
    options: surgeries[0].plans,
    optionsFor: (answers) => surgeryOf(answers).plans,
  },
  {
    title: '医疗机构等级',
    key: 'plc_medical_level_code',
    kind: 'choice',
    options: grades,
    usual: '',
    hint: '请选择医疗机构等级',
  },
  {
    title: '手术级别',
    key: 'plc_medical_operation_evel',
    kind: 'steps',
    hint: '请选择手术级别',
    tree: async (service) => (await service.get<Step[]>('/renShou/queryOperationSort'))?.data,
  },
  { title: '医生姓名', key: 'plc_medical_medical_name' },
]

/** Keeps what an id number tells under keys with the same beginning. */
const readNumber = (beginning: string) => (answers: Answers) => {
  const { birthday, gender } = toldBy(answers[`${beginning}no`]) ?? {}
  if (birthday === undefined) return
  Object.assign(answers, {
    [`${beginning}birthdate`]: birthday,
    [`${beginning}gender`]: birthday && gender,
  })
}

const applicant: Field[] = [
  {
    title: '姓名',
    key: 'applicant_i_name',
    card: 'applicant_i_no',
    takeCard: (answers, { Native = '' }) => void (answers.applicant_i_address = Native),
  },
  { title: '证件类型', key: 'applicant_i_no_type', kind: 'choice', options: namedCodes('12 身份证') },
  {
    title: '证件号',
    key: 'applicant_i_no',
    kind: 'idNumber',
    follow: readNumber('applicant_i_'),
    fault: '投保人的证件号格式不正确格式不正确',
  },
  {
    title: '性别',
    key: 'applicant_i_gender',
    kind: 'choice',
    options: namedCodes('10 男 | 11 女'),
    usual: '',
    isFixed: true,
  },
  { title: '出生日期', key: 'applicant_i_birthdate', kind: 'day', hint: '请选择日期', isFixed: true },
  { title: '年龄', key: 'applicant_i_age', bornOn: 'applicant_i_birthdate', isFixed: true },
  {
    title: '手机号',
    key: 'applicant_i_mobile',
    format: formats.mobile,
    fault: '投保人手机号格式不正确',
    keyboard: 'tel',
  },
  { title: '地址', key: 'applicant_i_address' },
]

const relation = 'insured_applicant_relations'
const nationalities = namedCodes('2985 中国大陆及港澳台 | 2986 非中国大陆及港澳台')

const insured: Field[] = [
  {
    title: '与投保人关系',
    key: relation,
    kind: 'choice',
    options: namedCodes('59 本人 | 60 父母 | 61 配偶 | 62 子女 | 63 雇员 | 526 其他'),
  },
  {
    title: '姓名',
    key: 'insured_name',
    card: 'insured_no',
    takeCard(answers, { Native = '' }) {
      answers.insured_address = Native
      answers.insured_nationality = nationalities[0].name
    },
  },
  { title: '证件类型', key: 'insured_no_type', kind: 'choice', options: namedCodes('15 身份证') },
  { title: '证件号', key: 'insured_no', kind: 'idNumber', follow: readNumber('insured_') },
  { title: '出生日期', key: 'insured_birthdate', kind: 'day', hint: '请选择日期', isFixed: true },
  { title: '年龄', key: 'insured_age', bornOn: 'insured_birthdate', hint: '请选择日期', isFixed: true },
  {
    title: '性别',
    key: 'insured_gender',
    kind: 'choice',
    options: namedCodes('18 男 | 19 女'),
    usual: '',
    isFixed: true,
  },
  {
    title: '手机号',
    key: 'insured_mobile',
    format: formats.mobile,
    fault: '被保人手机号格式不正确',
    keyboard: 'tel',
  },
  { title: '地址', key: 'insured_address' },
  {
    title: '邮箱',
    key: 'insured_email_address',
    format: formats.email,
    fault: '被保人电子邮箱格式不正确',
    keyboard: 'email',
  },
  { title: '国籍', key: 'insured_nationality', kind: 'choice', options: nationalities },
]

/** Everything is answered, then: everything has its format. */
const insuredFilled: Check = ({ form, insured: [{ id, answers }] }) => {
  const isShown = (field: Field, answers: Answers) => isAskedOf(form, answers, field)
  const missing = (field: Field) => {
    if (isMissing(field, answers)) return `请填写被保人的${field.title}`
    if (isWrongNumber(field, answers)) return `被保人的${field.title}格式不正确格式不正确`
  }
  return walk(id, insured, answers, missing, isShown) ?? walk(id, insured, answers, formatFault, isShown)
}

/** The insured person's answers: of an insured applicant those about the applicant, but for what is asked twice. */
function insuredAnswers({ form, applicant, insured: [{ answers }] }: FormApplication) {
  if (!isApplicant(form, answers)) return answers
  const taken = ['name', 'no', 'birthdate', 'age', 'gender', 'mobile', 'address']
  return { ...answers, ...Object.fromEntries(taken.map((end) => [`insured_${end}`, applicant[`applicant_i_${end}`]])) }
}

function priceOf(application: FormApplication) {
  const { others } = application
  const { insured_birthdate: birthday, insured_gender: gender } = insuredAnswers(application)
  const chosen = surgeryOf(others)
  return surgeryPremium(chosen, chosen.plans[chosenPosition(operation, others, plan)], { birthday, gender })
}

/** How the insurer takes answers; ages are numbers. */
const itemsOf = (fields: Field[], answers: Answers) =>
  Object.entries(sentAnswers(fields, answers)).map(([itemId, answer]) => ({
    itemId,
    dataLabel: itemId.endsWith('_age') ? Number(answer) : answer,
  }))

function benefits(answers: Answers): BenefitTable {
  const { name, plans, complications, ages } = surgeryOf(answers)
  const amounts = (sum: number) => plans.map(({ sums }) => (sums[sum] === '-1' ? '-' : String(shortAmount(sums[sum]))))
  const premiums = (age: number) => plans.map(({ premiums }) => (premiums[age] === -1 ? '-' : String(premiums[age])))
  return {
    title: `${name}(元)`,
    heads: ['保险责任明细', ...plans.map(({ name }) => name)],
    rows: [
      ['手术意外身故', ...amounts(0)],
      ['手术意外伤残', ...amounts(0)],
      ['手术意外并发症', ...amounts(1)],
      ['并发症', '分项保险金额'],
      ...complications.map((complication) => [complication, ...amounts(2)]),
      ['保险费（元）'],
      ...ages.map((range, age) => [`${range}周岁`, ...premiums(age)]),
    ],
  }
}

const form: ProductForm = {
  // A picker needs an end.
  cover: { from: [1, 3650], days: 0, titles: { start: '保险起期' } },
  applicant,
  insured,
  relation,
  askedOfApplicant: ['insured_email_address', 'insured_nationality'],
  most: 1,
  onlyPerson: '被保人',
  others: [{ title: '保险信息', fields: operation }],
  tariff: priceOf,
  benefits,
  checks: [applicantFilled, applicantFormats(), insuredFilled, othersFilled],
  consent: { sentence: '本人已阅读并同意', withoutClauses: true },
  unconfirmed: true,
  path: '/api/insured/renshouCheckPolicy',
  body: (application) => ({
    productId: application.product.id,
    cvaliDate: application.start,
    apiInsuredDataList: [
      ...itemsOf(applicant, application.applicant),
      ...itemsOf(insured, insuredAnswers(application)),
      ...itemsOf(operation, application.others),
      { itemId: 'price', dataLabel: priceOf(application).premium },
    ],
  }),
  pay: {
    by: 'browser',
    async address({ insureId }, { service }) {
      const reply = await service.get<string>('/renShou/payPolicy', { insuredId: insureId })
      return reply && payAddress(reply.data)
    },
    afterwards: { text: '支付成功后，请到全部投保单列表查看。' },
  },
}

/**
 * Accidents of one operation. The agent tells of the operation, the customer does the rest on a web page. Opened with
 * `notOnePCode`, the form is filled in here altogether.
 */
const surgeryAccident: FormOf = ({ id }, { notOnePCode } = {}) => {
  if (notOnePCode) return form
  const address = ({ others }: FormApplication) => hostedProduct(id, itemsOf(operation, others))
  return { ...form, code: { title: '个人信息', address } }
}
export default surgeryAccident
