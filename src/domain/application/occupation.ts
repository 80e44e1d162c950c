import { insurerRule } from '@/insurers'
import { insurerForm } from '@/insurers/forms'
import { todayText } from '../date'
import type { OccupationEntry } from '../occupations'
import { choose, chooseAt } from '../trial/choices'
import { classesOf } from '../trial/occupation'
import { isTaken, ridersOf } from '../trial/panel'
import type { RiskItem, RiskParameter } from '../trial/product'
import type { Beneficiary } from './beneficiaries'
import { empty, fill, type FormStep } from './edit'
import { applicantSection, insuredSection, sectionOf, type InsureForm } from './form'
import { control, isKind, type InsureItem } from './items'
import { insuredIsApplicant, personsOf } from './persons'
import { codeOf, isIn } from './values'

/** The occupation to search for in place of asking, when the insured's age leaves no choice. */
export function presetOccupation(form: InsureForm, item: InsureItem, today = todayText()) {
  if (item.moduleName !== insuredSection) return undefined
  const { age } = personsOf(form, today).insured
  const { presetOccupations } = insurerRule(form.productInfo.insOrganCodeId)
  return presetOccupations?.find(({ from, to }) => from <= age && age <= to)?.name
}

interface Candidate {
  /** "投保人" or "被保人". */
  person: string
  /** The code of the occupation. */
  job: string
  sex: string
  age: number
}

/** Gives why the insurer doesn't take it, if so. */
export type OccupationRule = (candidate: Candidate) => string | false

/** Why the insurer doesn't take this occupation of this person. */
function refusalOf(form: InsureForm, item: InsureItem, today: string) {
  if (!item.subValue) return undefined
  const { applicant, insured } = personsOf(form, today)
  const { sex, age } = item.moduleName === insuredSection ? insured : applicant
  const job = codeOf(item.subValue.split('-').at(-1)).split(',')[0]
  const candidate: Candidate = { person: item.moduleName.replace('信息', ''), job, sex, age }
  const { occupationRules = [] } = insurerForm(form.productInfo.insOrganCodeId)
  return occupationRules.map((refusal) => refusal(candidate)).find(Boolean)
}

/** The person whose occupation the price depends on. */
function decidingSection(form: InsureForm) {
  const insured = insuredIsApplicant(form) ? undefined : sectionOf(form, insuredSection)
  return insured ?? sectionOf(form, applicantSection)
}

/** Lets the risks follow an occupation: the one just chosen, or without `item` the one that the price depends on. */
export function matchOccupation(form: InsureForm, item?: InsureItem, today = todayText()): FormStep[] {
  const section = decidingSection(form)
  const deciding = section?.moduleList.find((field) => isKind(field, control.occupation))
  form.zyStr = section?.moduleName ?? ''

  const tested = item ?? deciding
  const refusal = tested && refusalOf(form, tested, today)
  if (refusal) {
    empty(tested)
    return [['dialog', refusal]]
  }
  return item && item !== deciding ? [] : followClass(form, deciding)
}

export function chooseOccupation(form: InsureForm, item: InsureItem, { name, nameCode }: OccupationEntry): FormStep[] {
  fill(item, name, nameCode)
  return matchOccupation(form, item)
}

/** That of a beneficiary changes no price. */
export function chooseBeneficiaryOccupation(entry: Beneficiary, { name, nameCode }: OccupationEntry) {
  Object.assign(entry, { enrichJob: nameCode, enrichJobP: name })
}

const refused = '该职业不允许投保'

function followClass(form: InsureForm, job: InsureItem | undefined): FormStep[] {
  const { productInfo: product } = form
  const digit = job?.subValue.at(-1) ?? ''
  const priced: FormStep[] = [['recompute', false]]
  if (!/\d/.test(digit)) return priced

  // Without a class the main risk stays as it is, but no rider that asks for one.
  const hasClass = digit !== '0'
  if (hasClass) {
    form.zyAdopt = chooseClass(product.mainRisk, digit)
    if (!form.zyAdopt) {
      empty(job!)
      return [['dialog', refused]]
    }
  }
  const suits = (rider: RiskItem) => (hasClass ? chooseClass(rider, digit) : !classesOf(rider).length)
  const dropped = ridersOf(product).filter((rider) => isTaken(rider) && !suits(rider))
  for (const rider of dropped) rider.insured = 0
  const names = dropped.map(({ riskName }) => riskName).join('、')
  return names ? [['dialog', `${refused}:${names}`], ...priced] : priced
}

/** False when the risk asks for a class and has no option for this one. */
function chooseClass(risk: RiskItem | undefined, digit: string) {
  const classes = classesOf(risk)
  const chosen = classes.filter((parameter) => {
    choose(parameter, () => false)
    return chooseAt(parameter, positionOf(parameter, digit))
  })
  return chosen.length > 0 || !classes.length
}

/** Options name their classes by digits or by numerals; the last one that does counts. */
function positionOf({ optionList }: RiskParameter, digit: string) {
  const numeral = '零一二三四五六七八九'[Number(digit)]
  return optionList.findLastIndex(({ name }) => isIn(name, digit, numeral))
}
