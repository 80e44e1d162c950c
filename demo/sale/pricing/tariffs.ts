import type { Product } from '../catalogue.ts'
import { benefits } from './benefits.ts'
import {
  customerKind,
  frequency,
  occupationClass,
  offered,
  own,
  payment,
  sex,
  socialSecurity,
  typed,
} from './choices.ts'
import * as riders from './riders.ts'
import type { Choice, Rider, Tariff } from './tariff.ts'
import { savings, templates } from './templates.ts'

export function tariffOf(product: Product): Tariff {
  const usual = templates[product.kind](product)
  const { main, riders: others = [] } = special[product.id]?.(usual, product) ?? usual
  return { main, riders: [...(ofInsurer[product.insOrganCodeId] ?? []), ...others] }
}

/** Riders that go with all products of an insurer. */
const ofInsurer: Record<string, Rider[]> = { '8001': [riders.inpatientCare] }

/**
 * Products that differ from the usual tariff of their kind, by product id. Ids of parameters and options are given where
 * the app has a rule for them.
 */
const special: Record<string, (usual: Tariff, product: Product) => Tariff> = {
  // Children: the parents' premiums are waived from the start.
  '78242bc9b1964654aa70e42a4b48c928': withParentsWaiver,
  '546e00eaaaac4ff79fa845de0b6d39a8': withParentsWaiver,

  d6fcb89b6ee646b6898236072827240d: ({ main, riders: usual = [] }) => ({
    main,
    riders: [riders.applicantWaiver, ...usual],
  }),

  '5f660e14eb2342e88e5c0404ccef60e5': (usual) => choosing(usual, sex({ 男: 0, 女: 1 }, { usual: '女' })),
  fd5aca2c08fc42b3a119c8835f003728: (_, product) => savings(product, 1.5, benefits.maturity),
  '392ceadf0f814114bcaa3f4dbccd3a96': (_, product) => savings(product, 1.5, benefits.maturity),

  '6d25432950154e5ea94a911cef35808e': (_, product) =>
    choosing(
      savings(product, 0.05, benefits.pension, 10000),
      payment(
        { 趸交: 1, '3年交': 2.9, '5年交': 4.7, '10年交': 8.8 },
        {
          usual: '5年交',
          id: 'a0595530416c4ed5b5659c21f09ffa48',
          optionIds: {
            趸交: '8a78e033e83745b18904fa89d2fe1e03',
            '3年交': '70fedfad8ca0451bb1ca9e0b279b56a7',
            '5年交': 'f4dd028d81de478bacedcdf10fe967e4',
          },
        },
      ),
    ),

  '4211dfe9f4064d29926ed97f9def147a': ({ main, riders: usual = [] }) => ({
    main: {
      ...main,
      choices: [
        ...main.choices!.filter(({ name }) => name !== '保障期间'),
        own('投保选择', { 基础部分: 1, 基础部分和可选部分: 1.02 }),
        own('保障年限', { 至70周岁: 1, 至80周岁: 1.2, 终身: 1.5 }, { usual: '终身' }),
      ],
    },
    riders: [...riders.optionalPart, ...riders.twinMedical, ...usual],
  }),

  '5767c6c36ecd49308d8b67688bb026f8': (usual) =>
    choosing(usual, customerKind({ 老客户: 1.15, 新客户: 1 }, { usual: '新客户' })),
  '0c6788b79d574f789eeb0deb51f58b67': ({ main, riders: usual = [] }) => ({
    main: { ...main, amount: offered([1000000, 2000000, 6000000]) },
    riders: [riders.overseasCare, ...usual],
  }),

  af4b7919000442a3b60e161469a9e6da: ({ main }) => ({ main, riders: [riders.accumulation, riders.familyAccident] }),

  // What it prices is the cover, to which no premium of a rider can be added.
  '1e61eb1238b44b94a30d67146dab0cf3': ({ main }) => ({ main }),

  c2f7bb7a29da475b86d78567506bfc90: (_, product) =>
    choosing(
      savings(product, 0.05, benefits.pension, 1000),
      paidAtOnceFrom5000,
      frequency({ '12-年交': 1, '1-月交': 12 }),
    ),
  '535d0fe3553148fbad098ad6d7bfa08b': (_, product) =>
    choosing(savings(product, 1.2, benefits.estate, 1000), paidAtOnceFrom5000),

  '84833b361eeb4ed7b5e5fc75e083beae': ({ main, riders: usual = [] }) => ({
    main: { ...main, amount: typed('保额', 100000, 500000, 10000) },
    riders: [...usual, riders.travelAccident],
  }),

  a640229207704a27956391f7025efc16: ({ main, riders: usual = [] }) =>
    choosing(
      { main, riders: [...riders.rivalMedical, ...usual] },
      own(
        '投保版本',
        { 个人版: 1, 家庭版: 1 },
        { id: '45c26bac7f5c46afbba692d9e62885aa', optionIds: { 个人版: '8becc4a6eb0b4e9aa7d5b90ed126e616' } },
      ),
      socialSecurity({ 有社保: 1, 无社保: 1.8 }, { id: '1ece9ecafd0645078f64f08478a00d3f' }),
    ),

  // Covers a single year: there are no later premiums to spread or to waive. Families pay alike.
  '46eb90d8ce7543ebbffd6fcd6d1b8242': ({ main }) => ({
    main: { ...main, choices: main.choices!.filter(({ name }) => !['交费期间', '性别'].includes(name)) },
    riders: [riders.hospitalCash],
  }),

  b5752430a97649eea43a1ed51c522a64: (usual) =>
    choosing(
      usual,
      wards,
      socialSecurity(
        { 无社保: 1.8, 有社保: 1 },
        {
          usual: '有社保',
          id: '1d9cb26b58ce4933b9789ca943da8225',
          optionIds: { 有社保: '23ab85b399094391a797f50ff300fdff' },
        },
      ),
    ),

  // The application form asks as many seats as were chosen here.
  '6d55359d9f3a46c1bec465c5d8f2778a': (usual) =>
    choosing(usual, own('座位数', { '5座': 1, '6-9座': 1.6 }, { id: '550112d29f5443cda338d06377636b10' })),
  adc4f3dd73174177b2ba283de6000a31: byAge,
  c1a8ed05be9449409edd93727e93df93: byAge,

  '19196c4de9f348bdaea9fa256c043829': ({ main }) =>
    choosing({ main }, socialSecurity({ 有社保: 1, 无社保: 1.8 }, { id: 'cc2f8ce04e4241f9bdba145a22da4fa4' })),

  '98bdd85776ac45cd9ccce521b4e9665d': ({ main }) =>
    choosing(
      { main },
      own(
        '投保方式',
        { 全家投保: 1, 单人投保: 1 },
        { id: '3332aa137cc746d7abd57907e1f8ce37', optionIds: { 全家投保: 'f04ddc0ba2eb4a0b8d111ed544fdb3d7' } },
      ),
      socialSecurity({ 有社保: 1, 无社保: 1.4 }, { id: '981aa15ac13245789c8b53c93171d997' }),
    ),

  // Each of the staff gets a plan; the last two are for safe jobs.
  '8b8323d7ce6342d98288e6cd1194c9ac': ({ main }) =>
    choosing(
      { main: { ...main, amount: offered([100000]) } },
      own(
        '方案',
        { 意外基础方案: 1, 意外升级方案: 1.5, 意外医疗方案: 2.2, 百万医疗方案: 4, 高端医疗方案: 9.5 },
        { id: 'f0a1d8e546b54d51a2f5100e5dd76f50' },
      ),
      occupationClass({ '1类': 1, '2类': 1.2, '3类': 1.6, '4类': 2.4 }),
    ),

  b7ac38a5b5344d3ebeee4e851df1bc92: ({ main, riders: usual = [] }) =>
    choosing(
      { main, riders: [...usual, riders.specialDrugs] },
      own(
        '投保版本',
        { 个人版: 1, 家庭版: 0.95 },
        { id: '54f5d7474f2e44ff8bdaa29e6fc8baf9', optionIds: { 个人版: '2e1201f73cd046cf8a650cb459083774' } },
      ),
      socialSecurity({ 有社保: 1, 无社保: 1.8 }, { id: 'ccfdc59c15bd4745947a0c21f0e11d7c' }),
      own('吸烟习惯', { 有: 1.2, 无: 1 }, { usual: '无', id: '4f1608875e4b4664918cc2a83b9af4ea' }),
    ),
}

/** Gives the main risk choices of its own, in place of those with the same name. */
function choosing({ main, riders }: Tariff, ...changed: Choice[]): Tariff {
  const { choices: usual = [] } = main
  const kept = usual.map((choice) => changed.find(({ name }) => name === choice.name) ?? choice)
  return { main: { ...main, choices: [...new Set([...kept, ...changed])] }, riders }
}

/** Accidents cost the old more. */
function byAge({ main, riders }: Tariff): Tariff {
  return { main: { ...main, byAge: { 0: 1, 50: 1, 60: 1.5 } }, riders }
}

function withParentsWaiver({ main, riders: usual = [] }: Tariff): Tariff {
  return { main, riders: usual.map((rider) => ({ ...rider, taken: rider === riders.applicantWaiver })) }
}

const paidAtOnceFrom5000 = payment(
  { 一次交清: 1, '5年交': 4.7, '10年交': 8.8 },
  {
    usual: '5年交',
    id: '48c1adb6ced5427fa493a2ed0465086a',
    optionIds: { 一次交清: '9f597461bd1545c497a8c507d9cd8ade' },
  },
)

const wards = own(
  '就诊范围',
  {
    公立医院普通部: 1,
    公立医院特需部: 1.5,
    公立医院国际部: 1.7,
    公立医院特需部和国际部: 1.9,
    公立医院各部和指定私立医院: 2.6,
    全球医院: 4.2,
  },
  {
    id: 'ac023ad91d214c84b4530fcf2bc0d16d',
    optionIds: {
      公立医院特需部: 'beb94f3e3fab45fb9c8a52d477250f75',
      公立医院国际部: 'c1a601f689074ada95fd1359720b03e8',
      公立医院特需部和国际部: '609d88fce6164f34a670676d0962aeb8',
      公立医院各部和指定私立医院: '97463bd1d97b408c9f5300a93db7cfc2',
      全球医院: '0b55c87d325e4ef6944140b86ebbb293',
    },
  },
)
