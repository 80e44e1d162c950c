import type { Code } from '../../src/domain/codes.ts'
import { sumMoney } from '../../src/domain/money.ts'
import { isTaken } from '../../src/domain/trial/panel.ts'
import type { PricedProduct, RiskItem, TrialReply } from '../../src/domain/trial/product.ts'
import { misfit, saleFault } from './checks.ts'
import { personOf, type Person } from './persons.ts'
import { asSent, mainPremium, riderPremium } from './premium.ts'
import { protectionsOf } from './protections.ts'
import { riderItem, riskItem } from './risk.ts'
import type { Rider, Tariff } from './tariff.ts'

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

/** A risk of the tariff and what is chosen of it. The main risk comes first. */
export interface Line {
  risk: Rider
  item: RiskItem
}

interface Persons {
  insured: Person
  applicant: Person
}

const applicantAges = '18-70周岁'

/** Prices the choices, or says why they have no price. `ages` are the insurable ones, in words. */
export function priceTrial(tariff: Tariff, ages: string, request: TrialRequest, today: string): TrialReply | string {
  const insured = personOf(ages, today, request.birthday)
  const applicant = personOf(applicantAges, today, request.insureBirthday)
  if (!insured.insurable) return `被保险人年龄须为${ages}`
  if (!applicant.insurable) return `投保人年龄须为${applicantAges}`

  const lines = choose(tariff, request, insured.age)
  const illegible = lines.find(({ item }) => !/^\d+$/.test(String(item.amount ?? 0)))?.item
  if (illegible) return `${illegible.riskName}${illegible.countName}填写有误`

  const taken = lines.filter(({ item }) => isTaken(item))
  return {
    productRateVO: price(lines, { insured, applicant }),
    riskClauses: taken.map(({ risk }) => ({ clauseName: `${risk.name}条款`, value: risk.code })),
    riskProtections: taken.flatMap(protectionsOf),
    validateMsg: saleFault(lines),
  }
}

function choose({ main, riders = [] }: Tariff, request: TrialRequest, age: number): Line[] {
  const insured = { age, classLevel: request.realJobLevel }
  const mainRisk = riskItem(main, request.mainRisk, insured)
  const chosen = riders.map((risk) => {
    const sent = request.additionalRiskList?.find(({ riskCode }) => riskCode === risk.code)
    return { risk, item: riderItem(risk, sent, insured, mainRisk) }
  })
  const lines = [{ risk: main, item: mainRisk }, ...chosen]
  for (const { risk, item } of chosen) item.showFlag = isTaken(item) || !misfit(risk, lines) ? 1 : 0
  return lines
}

function price([main, ...riders]: Line[], { insured, applicant }: Persons): PricedProduct {
  main.item.premium = mainPremium(main.risk, main.item, insured.age)
  for (const { risk, item } of riders) {
    const { age } = risk.waiverFor === 'applicant' ? applicant : insured
    item.premium = riderPremium(risk, item, main.item, age)
  }
  const taken = riders.filter(({ item }) => isTaken(item))
  const dependsOnApplicant = taken.some(({ risk }) => risk.waiverFor === 'applicant')
  return {
    mainRisk: main.item,
    additionalRiskList: riders.map(({ item }) => item),
    computeResult: asSent(sumMoney([main, ...taken].map(({ item }) => item.premium))),
    birthday: insured.birthday,
    minBirthday: midnight(insured.minBirthday),
    maxBirthday: midnight(insured.maxBirthday),
    insureBirthday: applicant.birthday,
    minInsureBirthday: midnight(applicant.minBirthday),
    maxInsureBirthday: midnight(applicant.maxBirthday),
    showInsureFlag: dependsOnApplicant ? '1' : '0',
  }
}

/** The service writes days as it stores them. */
const midnight = (day: string) => `${day.replaceAll('-', '/')} 00:00:00`
