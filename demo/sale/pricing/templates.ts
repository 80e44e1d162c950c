import type { Kind, Product } from '../catalogue.ts'
import { frequency, occupationClass, offered, payment, sex, shares, socialSecurity, term, typed } from './choices.ts'
import { benefits } from './benefits.ts'
import { accidentCare, applicantWaiver, hospitalCash, insuredWaiver, specialWard } from './riders.ts'
import type { Risk, Tariff } from './tariff.ts'

/** The usual tariffs. Their lowest premium is the one that the catalogue names. */
export const templates: Record<Kind, (product: Product) => Tariff> = {
  重疾: (product) => ({
    main: {
      ...mainRisk(product),
      byAge: { 0: 1, 30: 1.3, 40: 1.8, 50: 2.6, 60: 3.8, 70: 5.5 },
      amount: { ...typed('保额', 100000, 800000, 10000, 300000), mostFromAge: { 41: 500000, 51: 300000 } },
      choices: [
        sex({ 男: 1.1, 女: 1 }),
        payment({ 趸交: 14, '10年交': 1.75, '20年交': 1.05, '30年交': 1 }, { usual: '20年交' }),
        termOf(product),
      ],
      protections: benefits.illness,
    },
    riders: [applicantWaiver, insuredWaiver, hospitalCash],
  }),

  寿险: (product) => (termNameOf(product) === '终身' ? wholeLife(product) : termLife(product)),
  年金: (product) => savings(product, 0.05, benefits.pension),

  医疗: (product) => ({
    main: {
      ...mainRisk(product),
      byAge: { 0: 2.2, 5: 1.4, 18: 1, 30: 1.15, 40: 1.9, 50: 3.4, 60: 6, 70: 10 },
      amount: offered([3000000]),
      choices: [
        socialSecurity({ 有社保: 1, 无社保: 1.8 }),
        occupationClass({ '1-3类': 1, '4类': 1.2, '5-6类': 0 }),
        frequency({ '12-年交': 1, '1-月交': 0.088 }),
        termOf(product),
      ],
      protections: benefits.hospital,
    },
    riders: [specialWard, hospitalCash],
  }),

  意外: (product) => ({
    main: {
      ...mainRisk(product),
      amount: offered([100000, 200000, 300000, 500000]),
      choices: [occupationClass({ '1-3类': 1, '4类': 1.8, '5-6类': 0 }), termOf(product)],
      protections: benefits.accident,
    },
    riders: [accidentCare, hospitalCash],
  }),

  其他: (product) => ({
    main: { ...mainRisk(product), amount: shares(10), choices: [termOf(product)], protections: benefits.liability },
  }),
}

const mainRisk = ({ id, prodName, price = 100 }: Product): Risk => ({
  code: id.slice(0, 6).toUpperCase(),
  name: prodName,
  price,
})

const termNameOf = ({ description }: Product) => description.split(',')[1]

function termOf(product: Product) {
  const name = termNameOf(product)
  return product.kind === '重疾' && name === '终身'
    ? term({ 至70周岁: 1, 终身: 1.2 }, { usual: '终身' })
    : term({ [name]: 1 })
}

function termLife(product: Product): Tariff {
  return {
    main: {
      ...mainRisk(product),
      byAge: { 18: 1, 30: 1.6, 40: 3.2, 50: 7, 60: 15 },
      amount: { ...typed('保额', 500000, 3000000, 100000, 1000000), mostFromAge: { 46: 1500000 } },
      choices: [
        sex({ 男: 1.7, 女: 1 }),
        payment({ '10年交': 2.1, '20年交': 1.15, '30年交': 1 }, { usual: '20年交' }),
        termOf(product),
      ],
      protections: benefits.life,
    },
    riders: [insuredWaiver],
  }
}

const wholeLife = (product: Product) => savings(product, 1.2, benefits.estate)

/** The agent enters the premium, and the price is what it buys: `part` of a single payment, and more of several. */
export function savings(
  product: Product,
  part: number,
  protections: Risk['protections'],
  least = Number(product.price),
) {
  const tariff: Tariff = {
    main: {
      ...mainRisk(product),
      price: Math.round(least * part),
      byAge: { 0: 1.9, 30: 1.5, 50: 1.2, 70: 1 },
      amount: typed('保费', least, 5000000, Math.min(least, 1000), Number(product.price)),
      choices: [
        sex({ 男: 1.05, 女: 1 }),
        payment({ 趸交: 1, '3年交': 2.9, '5年交': 4.7, '10年交': 8.8 }, { usual: '5年交' }),
        termOf(product),
      ],
      protections,
    },
    riders: [insuredWaiver],
  }
  return tariff
}
