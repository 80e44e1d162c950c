import type { Kind, Product } from '../catalogue.ts'
import {
  applicantSex,
  frequency,
  occupationClass,
  offered,
  payment,
  sex,
  shares,
  socialSecurity,
  term,
  typed,
} from './choices.ts'
import type { Protection, Rider, Risk, Tariff } from './tariff.ts'

/** Tariffs by kind. The lowest premium is the one that the catalogue names. */
export const templates: Record<Kind, (product: Product) => Tariff> = {
  重疾: (product) => ({
    main: {
      ...mainRisk(product),
      byAge: { 0: 1, 17: 1.2, 30: 1.9, 40: 2.7, 50: 4, 60: 6.2, 70: 9 },
      amount: { ...typed('保额', 100000, 800000, 10000, 300000), mostFromAge: { 41: 500000, 51: 300000 } },
      choices: [
        sex(1.1, 1),
        payment({ 趸交: 14, '10年交': 1.75, '20年交': 1.05, '30年交': 1 }, '20年交'),
        termOf(product),
      ],
      protections: illness,
    },
    riders: [applicantWaiver, insuredWaiver, hospitalCash],
  }),

  寿险: (product) => (product.description.endsWith('终身') ? savings(product, estate) : termLife(product)),
  年金: (product) => savings(product, pension),

  医疗: (product) => ({
    main: {
      ...mainRisk(product),
      byAge: { 0: 2.2, 5: 1.4, 18: 1, 30: 1.15, 40: 1.9, 50: 3.4, 60: 6, 70: 10 },
      amount: offered([3000000]),
      choices: [socialSecurity, occupationClass({ '1-4类': 1, '5-6类': 0 }), frequency, termOf(product)],
      protections: hospital,
    },
    riders: [specialWard, hospitalCash],
  }),

  意外: (product) => ({
    main: {
      ...mainRisk(product),
      amount: offered([100000, 200000, 300000, 500000]),
      choices: [occupationClass({ '1-3类': 1, '4类': 1.8, '5-6类': 0 }), termOf(product)],
      protections: accident,
    },
    riders: [accidentCare, hospitalCash],
  }),

  其他: (product) => ({
    main: { ...mainRisk(product), amount: shares(10), choices: [termOf(product)], protections: liability },
  }),
}

export const mainRisk = ({ id, prodName, price = 100 }: Product): Risk => ({
  code: id.slice(0, 6).toUpperCase(),
  name: prodName,
  price,
})

export const termOf = ({ description }: Product) => term({ [description.split(',')[1]]: 1 })

function termLife(product: Product): Tariff {
  return {
    main: {
      ...mainRisk(product),
      byAge: { 18: 1, 30: 1.6, 40: 3.2, 50: 7, 60: 15 },
      amount: { ...typed('保额', 500000, 3000000, 100000, 1000000), mostFromAge: { 46: 1500000 } },
      choices: [sex(1.7, 1), payment({ '10年交': 2.1, '20年交': 1.15, '30年交': 1 }, '20年交'), termOf(product)],
      protections: life,
    },
    riders: [insuredWaiver],
  }
}

/** The agent enters the premium; the tariff tells what it buys. */
export function savings(product: Product, { part, protections }: { part: number; protections: Protection[] }): Tariff {
  const least = Number(product.price)
  const step = Math.min(least, 1000)
  return {
    main: {
      ...mainRisk(product),
      price: Math.round(least * part),
      byAge: { 0: 1.9, 30: 1.5, 50: 1.2, 70: 1 },
      amount: typed('保费', least, 5000000, step, least * 2),
      choices: [
        sex(1.05, 1),
        payment({ 趸交: 1, '3年交': 2.9, '5年交': 4.7, '10年交': 8.8 }, '5年交'),
        termOf(product),
      ],
      protections,
    },
    riders: [insuredWaiver],
  }
}

const illness: Protection[] = [
  { title: '重大疾病保险金', pays: 1, text: '等待期后初次确诊合同约定的120种重大疾病之一，按基本保险金额给付。' },
  {
    title: '中症疾病保险金',
    pays: 0.6,
    text: '初次确诊合同约定的25种中症疾病之一，按基本保险金额的60%给付，最多两次。',
  },
  {
    title: '轻症疾病保险金',
    pays: 0.3,
    text: '初次确诊合同约定的50种轻症疾病之一，按基本保险金额的30%给付，最多四次。',
  },
  { title: '身故保险金', pays: 1 },
]

const life: Protection[] = [
  { title: '身故或全残保险金', pays: 1, text: '保险期间内身故或全残，按基本保险金额给付，保险责任终止。' },
]

const estate = {
  part: 1.2,
  protections: [
    {
      title: '身故或全残保险金',
      pays: '有效保额',
      text: '取已交保险费的约定比例、现金价值和有效保险金额三者中的较大者给付。',
    },
    { title: '保单贷款', pays: '现金价值80%', text: '急用资金时可申请保单贷款，每次期限不超过六个月。' },
  ],
}

const pension = {
  part: 0.05,
  protections: [
    { title: '年金', pays: '每年领取', text: '自约定的领取日起，每年按基本保险金额给付，直至保险期间届满。' },
    { title: '身故保险金', pays: '不低于已交保费', text: '开始领取前身故，给付已交保险费与现金价值中的较大者。' },
  ],
}

const hospital: Protection[] = [
  { title: '一般医疗保险金', pays: 1, text: '二级及以上公立医院普通部的住院、特殊门诊和门诊手术费用，年免赔额1万元。' },
  { title: '重大疾病医疗保险金', pays: 1, text: '确诊合同约定的重大疾病后，医疗费用无免赔额。' },
  { title: '住院医疗费用垫付', pays: '含服务' },
]

const accident: Protection[] = [
  { title: '意外身故保险金', pays: 1, text: '因意外伤害事故身故，按保险金额给付。' },
  {
    title: '意外伤残保险金',
    pays: '按伤残等级',
    text: '按《人身保险伤残评定标准》一至十级，给付保险金额的100%至10%。',
  },
]

const liability: Protection[] = [{ title: '每份保障', pays: '10万元', text: '每份累计赔偿限额10万元，可投保多份。' }]

/** Depends on the applicant, whom the app then asks for. */
export const applicantWaiver: Rider = {
  code: 'WVA01',
  name: '附加投保人豁免保险费重大疾病保险',
  price: 0.02,
  byAge: { 18: 1, 30: 1.5, 50: 4, 70: 8 },
  choices: [applicantSex],
  waiverFor: 'applicant',
  lasting: 'L',
  protections: [
    { title: '投保人豁免', pays: '豁免续期保费', text: '投保人身故、全残或确诊重大疾病，免交余下各期保险费。' },
  ],
}

export const insuredWaiver: Rider = {
  code: 'WVI01',
  name: '附加豁免保险费疾病保险',
  price: 0.012,
  byAge: { 0: 1, 30: 1.4, 50: 3, 70: 6 },
  waiverFor: 'insured',
  lasting: 'X',
  protections: [
    { title: '被保险人豁免', pays: '豁免续期保费', text: '被保险人确诊中症或轻症疾病，免交余下各期保险费。' },
  ],
}

const hospitalCash: Rider = {
  code: 'HCB01',
  name: '附加住院津贴医疗保险',
  price: 45,
  byAge: { 0: 1.6, 18: 1, 40: 1.5, 60: 3 },
  amount: offered([100, 200, 300]),
  protections: [{ title: '住院津贴', pays: 1, text: '每日给付，每次住院最多90日，全年最多180日。' }],
}

/** Sold only to members of the social security. */
const specialWard: Rider = {
  code: 'SWB01',
  name: '附加特需医疗保险',
  price: 320,
  byAge: { 0: 1.4, 18: 1, 40: 1.7, 60: 3.5 },
  amount: offered([1000000]),
  choices: [{ ...socialSecurity, options: { 有社保: 1 } }],
  needs: { 社保: '有社保' },
  protections: [{ title: '特需医疗保险金', pays: 1, text: '包括公立医院的特需部、国际部和贵宾部。' }],
}

const accidentCare: Rider = {
  code: 'ACM01',
  name: '附加意外伤害医疗保险',
  price: 30,
  amount: typed('保额', 10000, 100000, 10000, 20000),
  choices: [socialSecurity],
  taken: true,
  withinMain: true,
  protections: [{ title: '意外医疗保险金', pays: 1, text: '社保范围内的费用，免赔额100元，超出部分赔付90%。' }],
}
