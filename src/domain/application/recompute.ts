import { getAge, todayText } from '../age'
import { sameCode } from '../codes'
import { productRule } from '../productRules'
import { insurerRule } from '@/insurers'
import { correctAmounts } from '../trial/amounts'
import { chooseAt, chosenOption, isOn, parametersOf } from '../trial/choices'
import { applyReply, trialRequest } from '../trial/exchange'
import { mainPairs } from '../trial/layout'
import { ridersOf } from '../trial/panel'
import { parameterType, type Product, type RiskParameter, type TrialReply } from '../trial/product'
import type { FormStep } from './edit'
import { fieldOf, valueOf, type InsureForm } from './form'
import type { InsureItem } from './items'
import { insuredIsApplicant } from './persons'
import { occupationLevel } from './values'

const tooYoung = '投保人年龄不能小于18岁'

type Birthdays = Pick<Product, 'birthday' | 'insureBirthday'>

/** A premium waiver covers the applicant. */
const isWaived = ({ huoMianType }: InsureForm) => isOn(huoMianType)

function chooseNamed(parameter: RiskParameter, name: string) {
  const position = parameter.optionList.findIndex((option) => option.name === name)
  chooseAt(parameter, position)
}

/**
 * Lets the product follow applicant and insured before it is priced anew. `changed` is the field that the agent has
 * edited; there is none when the trial panel asks.
 */
export function followPersons(form: InsureForm, changed?: InsureItem, rematch = false): FormStep[] {
  if (changed && isWithoutEffect(form, changed)) return []

  const waivers = isWaived(form) ? ridersOf(form.productInfo).filter(({ exemptFlag }) => isOn(exemptFlag)) : []
  const ofApplicant = waivers.flatMap((rider) => parametersOf(rider, parameterType.applicantSex))
  const ofInsured = mainPairs(form.productInfo).filter(({ type }) => sameCode(type, parameterType.insuredSex))
  ofApplicant.forEach((parameter) => chooseNamed(parameter, sexOf(form, 'appnt')))
  ofInsured.forEach((parameter) => chooseNamed(parameter, insuredSex(form)))

  const { birthday } = birthdaysOf(form)
  const ranges: FormStep[] = birthday ? [['ageRanges', birthday]] : []
  return [...ranges, ['recompute', rematch]]
}

/** Who pays for another person doesn't change the price, as long as that person was and is old enough. */
function isWithoutEffect(form: InsureForm, { label }: InsureItem) {
  const isOfPayer = ['appntIdNo', 'appntSex', 'appntBirthday'].includes(label)
  if (!isOfPayer || isWaived(form) || insuredIsApplicant(form)) return false
  return form.computeTip !== tooYoung && !applicantFault(form, todayText())
}

const sexOf = (form: InsureForm, person: 'appnt' | 'insured') => fieldOf(form, person + 'Sex')?.defValue ?? ''
const insuredSex = (form: InsureForm) => sexOf(form, insuredIsApplicant(form) ? 'appnt' : 'insured')

/** The birthdays that the price depends on. */
function birthdaysOf(form: InsureForm): Birthdays {
  const applicant = valueOf(form, 'appntBirthday')
  if (!insuredIsApplicant(form)) return { birthday: valueOf(form, 'insuredBirthday'), insureBirthday: applicant }
  return { birthday: applicant, ...(isWaived(form) && { insureBirthday: applicant }) }
}

/** Men get some pensions later. */
function pensionFault(form: InsureForm) {
  const { id, mainRisk } = form.productInfo
  const { pensionAge } = productRule(id)
  const parameter = parametersOf(mainRisk).find((parameter) => parameter.id === pensionAge)
  const age = parameter && (chosenOption(parameter) ?? parameter.optionList[0])
  if (age?.name !== '55周岁' || insuredSex(form) === '女') return ''
  return `当前${insuredIsApplicant(form) ? '投保人' : '被保人'}性别不在领取年龄范围内`
}

function applicantFault(form: InsureForm, today: string) {
  const { insureBirthday } = birthdaysOf(form)
  if (!insureBirthday) return ''
  const age = getAge(insureBirthday, today)
  const { oldestWaived = Infinity } = insurerRule(form.productInfo.insOrganCodeId)
  if (age < 18) return tooYoung
  return isWaived(form) && age > oldestWaived ? `投保豁免险的情况下，投保人年龄不能超过${oldestWaived}岁。` : ''
}

const isInsurable = ({ minBirthday, maxBirthday }: Product, birthday: string) =>
  (!minBirthday || birthday >= minBirthday) && (!maxBirthday || birthday <= maxBirthday)

/** The class of the insured's occupation, otherwise of the applicant's. */
const jobLevel = (form: InsureForm) =>
  occupationLevel(valueOf(form, 'insuredJobCode') || valueOf(form, 'appntJobCode')) || 1

/**
 * What the service is to be asked with; nothing when these persons can't be insured. `first`: a new application begins
 * with the birthday that the product was priced with.
 */
export function prepareTrial(form: InsureForm, { first = false, today = todayText() } = {}) {
  const { productInfo: product } = form
  const { birthday, insureBirthday }: Birthdays = first ? { birthday: product.birthday } : birthdaysOf(form)

  const fault = first ? '' : pensionFault(form) || applicantFault(form, today)
  if (fault) {
    form.computeTip = fault
    return { steps: tell('notice', fault) }
  }
  if (birthday && !isInsurable(product, birthday)) {
    // Only the age stands in the way now, whatever the last trial said.
    Object.assign(form, { computeTip: '', istrialSuccess: false })
    return { steps: tell('notice', '年龄不在投保范围内') }
  }
  const steps = correctAmounts(product).flatMap((fault) => tell('dialog', fault))
  const pricesOccupation = insurerRule(product.insOrganCodeId).pricesOccupation && form.insureItemList.length > 0
  const request = {
    ...trialRequest({ ...product, birthday: birthday || undefined, insureBirthday }),
    ...(pricesOccupation && { realJobLevel: jobLevel(form) }),
  }
  return { steps, request }
}

export type FormRequest = NonNullable<ReturnType<typeof prepareTrial>['request']>

/** Takes the price over that was asked for with this birthday. */
export function takePrice(form: InsureForm, reply: TrialReply, { birthday = '' }: Birthdays): FormStep[] {
  const { productInfo: product } = form
  // Who can be insured stays as the form found it.
  const { minBirthday, maxBirthday } = product
  const { computeTip, dialog } = applyReply(product, reply)
  const riskClauses = product.riskClauses?.filter(
    ({ clauseName }, index, all) => all.findIndex((clause) => clause.clauseName === clauseName) === index,
  )
  Object.assign(product, { birthday, minBirthday, maxBirthday, riskClauses })
  Object.assign(form, { computeTip, istrialSuccess: true })
  return [...tell('dialog', dialog), ...tell('notice', reply.validateMsg)]
}

const tell = (what: 'dialog' | 'notice', text: string | undefined): FormStep[] => (text ? [[what, text]] : [])

/** Without a price for what stands in the form, the last one can't be sold. */
export function missPrice(form: InsureForm, reason: string): FormStep[] {
  form.computeTip = reason
  return tell('notice', reason)
}
