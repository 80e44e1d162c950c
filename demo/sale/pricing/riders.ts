import { applicantSex, occupationClass, offered, own, sex, shares, socialSecurity, typed } from './choices.ts'
import type { Rider } from './tariff.ts'

/** Depends on the applicant, whose birthday the app then asks for. */
export const applicantWaiver: Rider = {
  code: 'WVA01',
  name: '附加投保人豁免保险费疾病保险',
  price: 0.02,
  byAge: { 18: 1, 30: 1.5, 50: 4, 70: 8 },
  choices: [applicantSex({ 男: 1.25, 女: 1 })],
  waiverFor: 'applicant',
  lasting: 'L',
  protections: [
    { title: '投保人豁免', pays: '余下各期保费', text: '投保人身故、全残或确诊重大疾病，免交余下各期保险费。' },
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
    { title: '被保险人豁免', pays: '余下各期保费', text: '被保险人确诊中症或轻症疾病，免交余下各期保险费。' },
  ],
}

export const hospitalCash: Rider = {
  code: 'HCB01',
  name: '附加住院津贴医疗保险',
  price: 45,
  byAge: { 0: 1.6, 18: 1, 40: 1.5, 60: 3 },
  amount: offered([100, 200, 300]),
  protections: [{ title: '住院日津贴', pays: 1, text: '每次住院最多给付90日，全年最多180日。' }],
}

/** For members of the social security only. */
export const specialWard: Rider = {
  code: 'SWB01',
  name: '附加特需医疗保险',
  price: 320,
  byAge: { 0: 1.4, 18: 1, 40: 1.7, 60: 3.5 },
  amount: offered([1000000]),
  choices: [socialSecurity({ 有社保: 1 })],
  needs: { 社保: '有社保' },
  protections: [{ title: '特需医疗保险金', pays: 1, text: '包括公立医院的特需部、国际部和贵宾部。' }],
  withoutDocument: true,
}

/** Sold with every product of its insurer, whose notice asks for the social security that is chosen here. */
export const inpatientCare: Rider = {
  code: 'IPC01',
  name: '附加住院费用补偿医疗保险',
  price: 190,
  byAge: { 0: 1.7, 18: 1, 40: 1.6, 60: 4 },
  amount: offered([10000, 20000, 50000]),
  choices: [socialSecurity({ 有社保: 1, 无社保: 1.6 })],
  protections: [{ title: '住院费用保险金', pays: 1, text: '社保报销后的合理住院费用，按90%赔付。' }],
}

/** Who takes it is asked other questions about his health. */
export const overseasCare: Rider = {
  id: 'e32bb9e22ecb44d49c3b52b6389c2749',
  code: 'OSC01',
  name: '附加海外就医医疗保险',
  price: 280,
  byAge: { 0: 1.3, 18: 1, 40: 1.5, 60: 3.2 },
  amount: offered([1000000]),
  protections: [{ title: '海外医疗保险金', pays: 1, text: '确诊重大疾病后，在指定的海外医院治疗的费用。' }],
}

export const accidentCare: Rider = {
  code: 'ACM01',
  name: '附加意外伤害医疗保险',
  price: 20,
  amount: typed('保额', 10000, 100000, 10000),
  choices: [socialSecurity({ 有社保: 1, 无社保: 1.5 })],
  withinMain: true,
  protections: [{ title: '意外医疗保险金', pays: 1, text: '每次事故免赔额100元，超出部分按90%赔付。' }],
}

export const travelAccident: Rider = {
  code: 'TRA01',
  name: '附加交通意外伤害保险',
  price: 12,
  amount: shares(5),
  protections: [
    { title: '交通意外保险金', pays: '每份10万元', text: '乘坐飞机、火车、轮船或汽车期间发生的意外伤害。' },
  ],
}

/** Two of one insurer that have the same social security, under one id. */
export const twinMedical: Rider[] = [
  ['CIME_WN0', '附加住院医疗保险（家庭版）', 260],
  ['CIME_CN0', '附加门诊医疗保险（家庭版）', 180],
].map(([code, name, price]) => ({
  code: String(code),
  name: String(name),
  price,
  byAge: { 0: 1.8, 18: 1, 40: 1.6, 60: 4 },
  amount: offered([10000, 20000]),
  choices: [own('社保', { 有社保: 1, 无社保: 1.6 }, { id: '8d08879714b544e4b926e9d73869246f' })],
}))

const beyondBasicPart = { needs: { 投保选择: '基础部分和可选部分' }, byAge: { 0: 1, 30: 1.8, 60: 6 } }

/** Go with the wider of the two covers that their product offers. */
export const optionalPart: Rider[] = [
  { code: 'CNED_RN0', name: '附加恶性肿瘤多次给付疾病保险', price: 210, amount: offered([100000]), ...beyondBasicPart },
  { code: 'CIED_UN0', name: '附加心脑血管疾病保险', price: 160, amount: offered([100000]), ...beyondBasicPart },
]

export const rivalMedical: Rider[] = [
  { code: 'HTA14', name: '附加院外特定药品费用保险（标准版）', price: 58, rival: 'HTA16', amount: offered([1000000]) },
  { code: 'HTA16', name: '附加院外特定药品费用保险（升级版）', price: 96, rival: 'HTA14', amount: offered([2000000]) },
]

export const specialDrugs: Rider = {
  code: 'SDB01',
  name: '附加院外特定药品费用保险',
  price: 36,
  byAge: { 0: 1, 40: 1.6, 60: 3 },
  amount: offered([1000000]),
  choices: [sex({ 男: 1, 女: 1.25 })],
  protections: [{ title: '特定药品保险金', pays: 1, text: '在指定药店购买清单内药品的费用，按100%赔付。' }],
}

/** Goes with every policy of its product; its amount isn't shown. */
export const accumulation: Rider = {
  code: 'UVA01',
  name: '附加终身寿险（万能型）',
  price: 10,
  amount: offered([10], '不显示'),
  mandatory: true,
  protections: [{ title: '万能账户', pays: '保底利率1.5%', text: '未领取的年金自动转入账户，按日计息，按月结算。' }],
}

/** Its age range follows the insured, its occupation class the application. */
export const familyAccident: Rider = {
  code: 'FAC01',
  name: '附加家庭意外伤害保险',
  price: 25,
  amount: typed('保额', 10000, 500000, 1000, 50000),
  choices: [own('年龄', { '0-17': 1, '18-40': 1.4, '41-65': 1.9 }), occupationClass({ '1-3类': 1, '4类': 1.7 })],
  protections: [{ title: '意外伤害保险金', pays: 1 }],
}
