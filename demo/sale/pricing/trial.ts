import type { Code } from '../../../src/domain/codes.ts'
import { sumMoney } from '../../../src/domain/money.ts'
import type { PricedProduct, RiskItem, TrialReply } from '../../../src/domain/trial/product.ts'
import { misfit, saleFault } from './checks.ts'
import { readChoices, type Chosen } from './chosen.ts'
import { personOf, type Person } from './persons.ts'
import { mainPremium, riderPremium } from './premium.ts'
import { asSent, protectionsOf, riderItem, riskItem } from './reply.ts'
import type { Tariff } from './tariff.ts'

export interface TrialRequest {
  productId: string
  birthday?: string
  insureBirthday?: string
  /** Missing in a first trial, which asks for the usual choices. */
  mainRisk?: RiskItem
  additionalRiskList?: RiskItem[]
  /** The insured's occupation class, once an application knows it. */
  realJobLevel?: Code
}

interface Circumstances {
  /** The insurable ages, in words. */
  ages: string
  today: string
  /** Where the clauses can be read, by risk code. */
  documents: string
}

const applicantAges = '18-70周岁'

/** Prices the choices, or says why they have no price. */
export function priceTrial(
  tariff: Tariff,
  request: TrialRequest,
  { ages, today, documents }: Circumstances,
): TrialReply | string {
  const insured = personOf(ages, today, request.birthday)
  const applicant = personOf(applicantAges, today, request.insureBirthday)
  if (!insured.insurable) return `被保险人年龄须为${ages}`
  if (!applicant.insurable) return `投保人年龄须为${applicantAges}`

  const chosen = readChoices(tariff, request, insured.age)
  const illegible = chosen.find(({ amount = 0 }) => !/^\d+$/.test(String(amount)))
  if (illegible) return `${illegible.risk.name}${illegible.risk.amount?.name}填写有误`

  const taken = chosen.filter(({ taken }) => taken)
  return {
    productRateVO: priceRisks(chosen, insured, applicant),
    riskClauses: taken.map(({ risk }) => ({
      clauseName: `${risk.name}条款`,
      value: risk.withoutDocument ? '' : documents + risk.code,
    })),
    riskProtections: taken.flatMap(protectionsOf),
    validateMsg: saleFault(chosen),
  }
}

function priceRisks(chosen: Chosen[], insured: Person, applicant: Person): PricedProduct {
  const [main, ...riders] = chosen
  const premium = mainPremium(main, insured.age)
  const additionalRiskList = riders.map((rider) => {
    const { age } = rider.risk.waiverFor === 'applicant' ? applicant : insured
    const offered = rider.taken || !misfit(rider, chosen)
    return riderItem(rider, riderPremium(rider, age, main, premium), offered)
  })
  const premiums = additionalRiskList.map((rider) => (rider.insured ? rider.premium : 0))
  const asksApplicant = riders.some(({ risk, taken }) => taken && risk.waiverFor === 'applicant')
  return {
    mainRisk: riskItem(main, premium),
    additionalRiskList,
    computeResult: asSent(sumMoney([premium, ...premiums])),
    birthday: insured.birthday,
    minBirthday: midnight(insured.minBirthday),
    maxBirthday: midnight(insured.maxBirthday),
    insureBirthday: applicant.birthday,
    minInsureBirthday: midnight(applicant.minBirthday),
    maxInsureBirthday: midnight(applicant.maxBirthday),
    showInsureFlag: asksApplicant ? '1' : '0',
  }
}

/** The service writes days as it stores them. */
const midnight = (day: string) => `${day.replaceAll('-', '/')} 00:00:00`
