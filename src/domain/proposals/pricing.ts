import { sameCode } from '../codes'
import { isOutside } from '../date'
import { sumMoney } from '../money'
import { barRiders, choose, parametersOf, paysAtOnce, showChoices } from '../trial/choices'
import { parameterType, type PricedProduct, type Product, type RiskItem } from '../trial/product'
import { takenWaivers } from '../trial/riders'
import { namedAmount } from './entries'
import type { Person, Sex } from './persons'

/** For whom a product is priced. */
export interface Persons {
  insured: Person
  /** Missing when the insured alone was entered. */
  applicant?: Person
  /** The insured applies for themselves. */
  insuredIsApplicant: boolean
}

export type BookKind = 'personal' | 'family' | 'comparison'

/**
 * Why a product is priced: it has just been picked, the agent has shaped it, other persons stand for it, or they are a day
 * older.
 */
export type Occasion = 'picked' | 'shaped' | 'persons' | 'overnight'

/** When the premium waivers of somebody who applies for themselves are dropped. */
const dropsOwnWaivers: Record<BookKind, Occasion[]> = {
  personal: ['persons'],
  family: ['picked', 'shaped', 'persons'],
  comparison: [],
}

export const isOutOfAge = ({ minBirthday, maxBirthday }: Product, { insured }: Persons) =>
  isOutside(insured.birthday, minBirthday, maxBirthday)

/** Drops the premium waivers that the persons can't have. Gives why, if there were any. */
export function dropWaivers(kind: BookKind, occasion: Occasion, product: Product, persons: Persons) {
  const { applicant, insuredIsApplicant } = persons
  const { minInsureBirthday, maxInsureBirthday } = product
  const isOwn = insuredIsApplicant && dropsOwnWaivers[kind].includes(occasion)
  const wrongAge = applicant && isOutside(applicant.birthday, minInsureBirthday, maxInsureBirthday)
  const waivers = takenWaivers(product)
  if (!waivers.length || !(isOwn || wrongAge)) return ''

  for (const waiver of waivers) waiver.insured = 0
  return isOwn ? '投保人与被投保人是同一人时不能投保豁免' : '投保人年龄不符合豁免险投保要求'
}

/** What the service is asked with. The product itself doesn't name the persons: one product can stand for several. */
export function requestFor({ id, mainRisk, additionalRiskList }: Product, { insured, applicant }: Persons) {
  const { insuredSex, applicantSex } = parameterType
  return {
    productId: id,
    birthday: insured.birthday,
    ...(applicant && { insureBirthday: applicant.birthday }),
    mainRisk: mainRisk && withSex(mainRisk, insuredSex, insured.sex),
    additionalRiskList: additionalRiskList?.map((rider) => {
      const ofInsured = withSex(rider, insuredSex, insured.sex)
      return applicant ? withSex(ofInsured, applicantSex, applicant.sex) : ofInsured
    }),
  }
}

/** A copy of the risk in which the parameters of that type say the sex. */
function withSex(risk: RiskItem, type: number, sex: Sex): RiskItem {
  const parameterList = parametersOf(risk).map((parameter) => {
    if (!sameCode(parameter.type, type)) return parameter
    const copy = { ...parameter, optionList: parameter.optionList.map((option) => ({ ...option })) }
    choose(copy, ({ name }) => name === sex)
    return copy
  })
  return { ...risk, parameterList }
}

/** Takes a price over into the product, whose risks are replaced. */
export function takePrice(product: Product, priced: PricedProduct) {
  const { mainRisk, additionalRiskList, computeResult } = priced
  if (paysAtOnce(product.prodSort, mainRisk)) barRiders(additionalRiskList)
  for (const rider of additionalRiskList) rider.amountBE = namedAmount(rider)
  const entersPremium = mainRisk.countName?.includes('保费')
  const computeResult2 = entersPremium ? sumMoney([computeResult, mainRisk.amount], [mainRisk.premium]) : undefined
  Object.assign(product, priced, { id: product.id, computeResult2 })
  showChoices(product)
}
