import { isOutside, plainDay, todayText } from '../date'
import { productRule } from '../productRules'
import { insurerRule } from '@/insurers'
import { correctAmounts } from '../trial/amounts'
import { chooseAt, chosenOption, parametersOf } from '../trial/choices'
import { applyReply, trialRequest } from '../trial/exchange'
import { ridersOf } from '../trial/panel'
import { parameterType, type Product, type RiskParameter, type TrialReply } from '../trial/product'
import { chooseAgeRanges, takenWaivers } from '../trial/riders'
import type { FormStep } from './edit'
import type { InsureForm } from './form'
import type { InsureItem } from './items'
import { personsOf, type Persons } from './persons'
import { occupationLevel } from './values'

type Birthdays = Pick<Product, 'birthday' | 'insureBirthday'>

function chooseNamed(parameter: RiskParameter, name: string) {
  const position = parameter.optionList.findIndex((option) => option.name === name)
  chooseAt(parameter, position)
}

/**
 * Whether a change of persons asks for a new price. `changed` is the field that the agent has edited; there is none when
 * the trial panel asks.
 */
export const followPersons = (form: InsureForm, changed?: InsureItem, rematch = false): FormStep[] =>
  changed && isWithoutEffect(form, changed) ? [] : [['recompute', rematch]]

/** Nobody sees these choices here: they follow the persons of the form. */
function describePersons(product: Product, { applicant, insured }: Persons, today: string) {
  for (const risk of [product.mainRisk, ...ridersOf(product)]) {
    parametersOf(risk, parameterType.insuredSex).forEach((parameter) => chooseNamed(parameter, insured.sex))
    parametersOf(risk, parameterType.applicantSex).forEach((parameter) => chooseNamed(parameter, applicant.sex))
  }
  if (insured.birthday) chooseAgeRanges(product, insured.birthday, today)
}

/**
 * Who only pays for another person changes nothing, as long as they are old enough and there is a price: it may be missing
 * because of them. With any premium waiver the health notice asks them as well: what somebody else has said there mustn't
 * stay.
 */
function isWithoutEffect(form: InsureForm, { label }: InsureItem) {
  const { computeTip, productInfo } = form
  const persons = personsOf(form)
  const isOfPayer = ['appntIdNo', 'appntSex', 'appntBirthday'].includes(label)
  const onlyPays = !persons.insuredIsApplicant && !takenWaivers(productInfo).length
  return isOfPayer && onlyPays && !computeTip && !applicantFault(productInfo, persons)
}

/** Men get some pensions later. */
function pensionFault({ id, mainRisk }: Product, { insured, insuredIsApplicant }: Persons) {
  const { pensionAge } = productRule(id)
  const parameter = parametersOf(mainRisk).find((parameter) => parameter.id === pensionAge)
  const age = parameter && (chosenOption(parameter) ?? parameter.optionList[0])
  if (age?.name !== '55周岁' || insured.sex !== '男') return ''
  return `当前${insuredIsApplicant ? '投保人' : '被保人'}性别不在领取年龄范围内`
}

/** Whoever is insured without a waiver has the ages of the insured. */
function applicantFault({ insOrganCodeId }: Product, { applicant, insuredIsApplicant, isWaived }: Persons) {
  const { oldestWaived = Infinity } = insurerRule(insOrganCodeId)
  if (insuredIsApplicant && !isWaived) return ''
  if (applicant.age < 18) return '投保人年龄不能小于18岁'
  return isWaived && applicant.age > oldestWaived ? `投保豁免险的情况下，投保人年龄不能超过${oldestWaived}岁。` : ''
}

/** Nobody can tell without a birthday. */
const isInsurable = ({ minBirthday, maxBirthday }: Product, birthday = '') =>
  !birthday || !isOutside(birthday, minBirthday, maxBirthday)

/** The birthdays that the price depends on. Before the form knows the insured's, it stays the one that was priced. */
function birthdaysOf(product: Product, { applicant, insured, insuredIsApplicant, isWaived }: Persons): Birthdays {
  const birthday = insured.birthday || product.birthday
  return insuredIsApplicant && !isWaived ? { birthday } : { birthday, insureBirthday: applicant.birthday }
}

/** What the service is to be asked with; nothing when these persons can't be insured. */
export function prepareTrial(form: InsureForm, today = todayText()) {
  const { productInfo: product } = form
  const persons = personsOf(form, today)
  const { birthday, insureBirthday } = birthdaysOf(product, persons)
  describePersons(product, persons, today)

  const fault = pensionFault(product, persons) || applicantFault(product, persons)
  if (fault) {
    form.computeTip = fault
    return { steps: tell('toast', fault) }
  }
  if (form.pricedOn === today && !isInsurable(product, birthday)) {
    // Only the age stands in the way now, whatever the last trial said.
    Object.assign(form, { computeTip: '', istrialSuccess: false })
    return { steps: tell('toast', '年龄不在投保范围内') }
  }
  const steps = correctAmounts(product).flatMap((fault) => tell('dialog', fault))
  const pricesOccupation = insurerRule(product.insOrganCodeId).pricesOccupation && form.insureItemList.length > 0
  const request = {
    ...trialRequest({ ...product, birthday: birthday || undefined, insureBirthday }),
    ...(pricesOccupation && { realJobLevel: occupationLevel(persons.insured.job || persons.applicant.job) || 1 }),
  }
  return { steps, request }
}

export type FormRequest = NonNullable<ReturnType<typeof prepareTrial>['request']>

/** Takes the price over that was asked for with this birthday. */
export function takePrice(
  form: InsureForm,
  reply: TrialReply,
  { birthday = '' }: Birthdays,
  today = todayText(),
): FormStep[] {
  const { productInfo: product } = form
  const found = { minBirthday: product.minBirthday, maxBirthday: product.maxBirthday }
  const { computeTip, dialog } = applyReply(product, reply)
  // Who can be insured stays as the form found it, until another day.
  const limits = form.pricedOn === today ? found : product
  const [minBirthday, maxBirthday] = [limits.minBirthday, limits.maxBirthday].map(plainDay)
  const riskClauses = product.riskClauses?.filter(
    ({ clauseName }, index, all) => all.findIndex((clause) => clause.clauseName === clauseName) === index,
  )
  Object.assign(product, { birthday, minBirthday, maxBirthday, riskClauses })
  Object.assign(form, { computeTip, istrialSuccess: isInsurable(product, birthday), pricedOn: today })
  return [...tell('dialog', dialog), ...tell('toast', reply.validateMsg)]
}

const tell = (what: 'dialog' | 'toast', text: string | undefined): FormStep[] => (text ? [[what, text]] : [])

/** Without a price for what stands in the form, the last one can't be sold. */
export function missPrice(form: InsureForm, reason: string): FormStep[] {
  form.computeTip = reason
  return tell('toast', reason)
}
