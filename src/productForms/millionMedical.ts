import { namedCodes } from '@/domain/codes'
import { isMansNumber } from '@/domain/idNumber'
import {
  birthdayOf,
  coverDays,
  idNumberOf,
  type FormApplication,
  type Insured,
} from '@/domain/productForms/application'
import { applicantFilled, applicantFormats, insuredFilled } from '@/domain/productForms/checks'
import { readNumber, sentAnswers, type Answers, type Field } from '@/domain/productForms/fields'
import { clientList } from '@/domain/productForms/submission'
import { choose, isOn, parametersOf } from '@/domain/trial/choices'
import { parameterType, type RiskItem } from '@/domain/trial/product'
import type { FormOf } from '.'
import { email, mobile } from './shared/contact'
import { age, idNumber, name, relation } from './shared/identity'
import { payAddress } from './shared/payAddress'
import { versionOf } from './shared/version'

const version = { parameter: '54f5d7474f2e44ff8bdaa29e6fc8baf9', individual: '2e1201f73cd046cf8a650cb459083774' }

const applicant: Field[] = [
  name,
  { title: '证件类型', key: 'idType', kind: 'choice', options: namedCodes('I 身份证') },
  idNumber(readNumber('idNo', 'birthday')),
  age,
  mobile('手机号码'),
  email('电子邮箱'),
]

/** Whoever has no id card shows another paper, which tells neither birthday nor sex. */
const hasCard = ({ idType }: Answers) => idType === '身份证'
const hasOther = (answers: Answers) => !hasCard(answers)
const readCard = readNumber('idNo', 'birthday')

/** `isBySex`: men and women pay different premiums. Without the id card the sex is the one that is chosen. */
const insuredFields = (isBySex: boolean): Field[] => [
  relation,
  name,
  {
    title: '证件类型',
    key: 'idType',
    kind: 'choice',
    options: namedCodes('I 身份证 | B 出生证明 | H 户口本'),
    follow: (answers) => (answers.idNo = ''),
    ...(isBySex && { prices: true }),
  },
  idNumber((answers) => hasCard(answers) && readCard(answers), hasCard),
  {
    title: '出生日期',
    key: 'birthday',
    kind: 'day',
    hint: '请选择出生日期',
    isAsked: hasOther,
    prices: true,
  },
  {
    title: '性别',
    key: 'gender',
    kind: 'choice',
    options: namedCodes('0 男 | 1 女'),
    isAsked: hasOther,
    ...(isBySex && { prices: true }),
  },
  age,
  { title: '有无社保', key: 'isInsure', kind: 'choice', options: namedCodes('Y 有 | N 无'), prices: true },
  { title: '有无吸烟习惯/吸烟史', key: 'isSmok', kind: 'choice', options: namedCodes('1 有 | 0 无'), prices: true },
]

/** The choices of sex in the riders that are taken. */
const sexParameters = (riders: RiskItem[] = []) =>
  riders.filter(({ insured }) => isOn(insured)).flatMap((rider) => parametersOf(rider, parameterType.insuredSex))

function sexOf(application: FormApplication, person: Insured) {
  const number = idNumberOf(application, person)
  if (!number) return person.answers.gender
  return isMansNumber(number) ? '男' : '女'
}

/** Large medical bills of one person or a family. Whom the health notice concerns brings the insurer's questionnaire. */
const millionMedical: FormOf = (product) => {
  const { plan, isForOne } = versionOf(product, version)
  return {
    title: '众安尊享e生2020版',
    cover: { from: [1], days: 364, isUnpadded: true, titles: { term: '保障期限', start: '生效日期', end: '保险止期' } },
    facts: { 计划: plan },
    applicant,
    insured: insuredFields(sexParameters(product.additionalRiskList).length > 0),
    relation: 'clientType',
    askedOfApplicant: ['isInsure', 'isSmok'],
    ...(isForOne && { most: 1 }),
    parameters: { ccfdc59c15bd4745947a0c21f0e11d7c: 'isInsure', '4f1608875e4b4664918cc2a83b9af4ea': 'isSmok' },
    prepare({ additionalRiskList }, person, application) {
      const sex = sexOf(application, person)
      for (const parameter of sexParameters(additionalRiskList)) choose(parameter, ({ name }) => name === sex)
    },
    checks: [applicantFilled, applicantFormats(), insuredFilled],
    consent: { sentence: '本人已阅读并同意' },
    path: '/api/insured/addPolicy',
    body(application) {
      const told = (person: Insured) => ({
        birthday: birthdayOf(application, person),
        gender: sexOf(application, person) === '男' ? 'M' : 'F',
      })
      return {
        productId: product.id,
        ...coverDays(application),
        questionnaireId: application.query.questionnaireId ?? '',
        apiZhonganClientList: clientList(application, {
          self({ idType, age }, person) {
            const { isInsure, isSmok } = sentAnswers(application.form.insured, person.answers)
            return { idType, age, isInsure, isSmok, ...told(person) }
          },
          insured: (_, person) => told(person),
        }),
      }
    },
    pay: {
      by: 'browser',
      async address({ insureId }, { service }) {
        const path = '/api/insured/createPayOrder'
        const order = await service.form<{ message?: string } | undefined>(path, { insured: insureId })
        return order && payAddress(order.data?.message)
      },
    },
  }
}
export default millionMedical
