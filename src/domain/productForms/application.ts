import type { ProductForm } from '@/productForms'
import { addDays, todayText } from '../date'
import { withNulls } from '../json'
import { birthdayIn, isRightIdNumber } from '../idNumber'
import { multiplyMoney, sumMoney, type Amount } from '../money'
import { chooseAt, chosenOption, parametersOf, paysMonthly } from '../trial/choices'
import type { PricedProduct, Product, TrialReply } from '../trial/product'
import { chosenPosition, fillInAges, firstAnswers, isAsked, takesIdNumber, type Answers, type Field } from './fields'

/** An application in progress. */
export interface FormApplication {
  form: ProductForm
  /** The product as its page has left it. */
  product: Product
  applicant: Answers
  insured: Insured[]
  /** How many a policy insures already: these persons join them, and are counted on from them. */
  insuredBefore?: number
  /** What the form's own sections were answered. */
  others: Answers
  /** The first day of cover. */
  start: string
  /** What the page was opened with. */
  query: Record<string, string>
}

export type PersonPrice = Pick<PricedProduct, 'mainRisk' | 'additionalRiskList' | 'birthday'>

export interface Insured {
  /** Tells the persons apart, whoever is removed meanwhile. */
  id: number
  answers: Answers
  /** The product as it was priced for this person; missing until the first price has come. */
  priced?: PersonPrice
  premium?: Amount
}

export function newApplication(
  form: ProductForm,
  { product, query, today }: { product: Product; query: Record<string, string>; today: string },
): FormApplication {
  const others = (form.others ?? []).flatMap(({ fields }) => fields)
  return {
    form,
    product,
    applicant: firstAnswers(form.applicant),
    insured: [newInsured(form, product, 0)],
    others: firstAnswers(others),
    start: addDays(today, form.cover.from[0]),
    query,
  }
}

/** A person as the product's page has priced the product. */
export function newInsured(form: ProductForm, product: Product, id: number): Insured {
  const { mainRisk, additionalRiskList = [], computeResult: premium } = product
  const answers = { ...firstAnswers(form.insured), ...answersOn(product, form) }
  if (form.relation && id) answers[form.relation] = relationsFor(form, false)[0].name
  if (form.unpriced || !mainRisk) return { id, answers }
  return { id, answers, priced: { mainRisk, additionalRiskList, birthday: '' }, premium }
}

/** What the agent has answered by what they chose on the product's page. */
function answersOn({ mainRisk }: Product, { insured, parameters = {} }: ProductForm): Answers {
  const chosen = Object.entries(parameters).flatMap(([parameterId, key]) => {
    const parameter = parametersOf(mainRisk).find(({ id }) => id === parameterId)
    const field = insured.find((field) => field.key === key)
    const option = parameter && chosenOption(parameter)
    const answer = option && field?.kind === 'choice' && field.options[parameter.optionList.indexOf(option)]
    return answer ? [[key, answer.name]] : []
  })
  return Object.fromEntries(chosen)
}

/** What a person can be to the applicant: only the first one also the applicant, as the first option says. */
export function relationsFor({ insured, relation }: ProductForm, isFirst: boolean) {
  const field = insured.find(({ key }) => key === relation)
  const options = field?.kind === 'choice' ? field.options : []
  return options.slice(isFirst ? 0 : 1)
}

/** Whether these are the answers of the applicant, who is insured. */
export const isApplicant = ({ insured, relation }: ProductForm, answers: Answers) =>
  relation !== undefined && chosenPosition(insured, answers, relation) === 0

/** Whether a field is asked of this person: an insured applicant is asked only what isn't known already. */
export function isAskedOf(form: ProductForm, answers: Answers, field: Field) {
  const { relation, askedOfApplicant = [] } = form
  const isOpen = !isApplicant(form, answers) || field.key === relation || askedOfApplicant.includes(field.key)
  return isOpen && isAsked(field, answers)
}

function numberIn(fields: Field[], answers: Answers) {
  const field = fields.find(({ kind }) => kind === 'idNumber')
  return field && takesIdNumber(field, answers) && isRightIdNumber(answers[field.key]) ? answers[field.key] : ''
}

/** The resident's id number of an insured person; empty while there is no right one. */
export const idNumberOf = ({ form, applicant }: FormApplication, { answers }: Insured) =>
  isApplicant(form, answers) ? numberIn(form.applicant, applicant) : numberIn(form.insured, answers)

/** From the id number, or as it was entered; empty while neither is known. */
export function birthdayOf(application: FormApplication, person: Insured) {
  const number = idNumberOf(application, person)
  if (number) return birthdayIn(number)
  return (!isApplicant(application.form, person.answers) && person.answers.birthday) || ''
}

export const identityOf = (application: FormApplication, person: Insured) => ({
  name: (isApplicant(application.form, person.answers) ? application.applicant : person.answers).name,
  idNumber: idNumberOf(application, person),
  birthday: birthdayOf(application, person),
})

/** What the price of a person is asked with, as a copy. The first one leaves the choices to the service. */
export function priceRequest(application: FormApplication, person: Insured) {
  const { form, product } = application
  const productId = product.id
  if (!person.priced) return { productId, birthday: '' }
  const risks = withNulls(person.priced) as unknown as PersonPrice
  for (const [parameterId, key] of Object.entries(form.parameters ?? {})) {
    const parameter = parametersOf(risks.mainRisk).find(({ id }) => id === parameterId)
    if (parameter) chooseAt(parameter, chosenPosition(form.insured, person.answers, key))
  }
  form.prepare?.(risks, person, application)
  return { productId, birthday: birthdayOf(application, person), ...pick(risks) }
}

const pick = ({ mainRisk, additionalRiskList }: PersonPrice) => ({ mainRisk, additionalRiskList })

/** What a person costs by this reply. */
export const premiumIn = ({ premium }: ProductForm, { productRateVO: { mainRisk, computeResult } }: TrialReply) =>
  premium === 'mainRisk' ? mainRisk.premium : computeResult

export function takePrice({ form }: FormApplication, person: Insured, reply: TrialReply) {
  const { mainRisk, additionalRiskList, birthday } = reply.productRateVO
  person.priced = { mainRisk, additionalRiskList, birthday }
  person.premium = premiumIn(form, reply)
}

/** The premium that is shown; each person is submitted with their own, undiscounted one. */
export function totalPremium({ form, insured }: { form: ProductForm; insured: Pick<Insured, 'premium'>[] }) {
  const factors = form.discounts ?? []
  const factor = factors[Math.min(insured.length, factors.length) - 1] ?? '1'
  return multiplyMoney(sumMoney(insured.map(({ premium }) => premium)), factor)
}

/** The unit of all premiums: how often they are paid was chosen on the product's page. */
export const premiumUnit = ({ insured: [first] }: { insured: Pick<Insured, 'priced'>[] }) =>
  paysMonthly(first?.priced?.mainRisk) ? '元/月' : '元'

export const endOfCover = ({ form, start }: FormApplication) => addDays(start, form.cover.days)

export function renewAges({ form, applicant, insured }: FormApplication) {
  fillInAges(form.applicant, applicant)
  for (const { answers } of insured) fillInAges(form.insured, answers)
}

/** Days go by while a form lies open: a start of cover that can't be any more moves on, which the agent is told. */
export function renewStart(application: FormApplication) {
  const { form, start } = application
  if (!hasPassed(form, start)) return
  application.start = earliestStart(form)
  return `${form.cover.titles.start}已过，现改为${coverDays(application).cvaliDate}`
}

const earliestStart = ({ cover }: ProductForm) => addDays(todayText(), cover.from[0])

/** Whether the cover can't begin on that day any more, however it is written. */
export const hasPassed = (form: ProductForm, start: string) => addDays(start, 0) < earliestStart(form)

/** A date as some services write it: "2025-1-1". */
export const unpadded = (date: string) => date.replace(/-0/g, '-')

/** The first and the last day of cover, as they are shown and sent. */
export function coverDays(application: FormApplication) {
  const { form, start } = application
  const write = form.cover.isUnpadded ? unpadded : String
  return { cvaliDate: write(start), endDate: write(endOfCover(application)) }
}
