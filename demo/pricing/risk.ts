import { createHash } from 'node:crypto'
import type { Code } from '../../src/domain/codes.ts'
import { isOn, isSinglePayment, parametersOf, chosenOption } from '../../src/domain/trial/choices.ts'
import { parameterType, type RiskItem, type RiskParameter } from '../../src/domain/trial/product.ts'
import type { AmountRule, Choice, Rider, Risk } from './tariff.ts'

/** What is known of the insured, and chooses by itself. */
export interface Insured {
  age: number
  /** The occupation class, once an application knows it. */
  classLevel?: Code
}

const idOf = (...names: string[]) => createHash('md5').update(names.join()).digest('hex')

/** A risk as the app knows it, with the choices that were sent or else the usual ones. */
export function riskItem(risk: Risk, sent: RiskItem | undefined, insured: Insured): RiskItem {
  const { code, name, lasting = '', amount, choices = [] } = risk
  return {
    riskId: idOf(code),
    riskCode: code,
    riskName: name,
    insured: 1,
    lengthRiskLog: lasting,
    ...amountFields(amount, sent, insured.age),
    parameterList: choices.map((choice) => parameterOf(code, choice, sent, insured)),
  }
}

export function riderItem(rider: Rider, sent: RiskItem | undefined, insured: Insured, mainRisk: RiskItem): RiskItem {
  const item = riskItem(rider, sent, insured)
  const taken = rider.mandatory || (sent ? isOn(sent.insured) : rider.taken)
  return {
    ...item,
    insured: taken && !isBarred(rider, mainRisk) ? 1 : 0,
    attachType: rider.mandatory ? '1' : '2',
    exemptFlag: rider.waiverFor ? '1' : '0',
    maxAmount: rider.withinMain ? Math.min(Number(item.maxAmount), Number(mainRisk.amount)) : item.maxAmount,
  }
}

/** Nothing is left to renew once everything is paid. */
const isBarred = ({ lasting }: Rider, mainRisk: RiskItem) =>
  lasting === 'X' &&
  parametersOf(mainRisk, parameterType.paymentPeriod).some((parameter) => isSinglePayment(chosenOption(parameter)!))

function amountFields(rule: AmountRule | undefined, sent: RiskItem | undefined, age: number): Partial<RiskItem> {
  if (!rule) return { amountType: 0, countName: '不显示', fixedAmountList: [] }
  const lowered = Object.entries(rule.mostFromAge ?? {}).findLast(([from]) => Number(from) <= age)
  return {
    countName: rule.name,
    amountType: rule.type,
    amount: sent?.amount ?? rule.usual,
    minAmount: rule.least,
    maxAmount: lowered ? lowered[1] : rule.most,
    rangeAmountMultiple: rule.step,
    fixedAmountList: rule.list ?? [],
  }
}

function parameterOf(riskCode: string, choice: Choice, sent: RiskItem | undefined, insured: Insured): RiskParameter {
  const id = choice.id ?? idOf(riskCode, choice.name)
  const optionId = (name: string) => choice.optionIds?.[name] ?? idOf(id, name)
  const names = Object.keys(choice.options)

  const sentOptions = sent?.parameterList?.find((parameter) => parameter.id === id)?.optionList
  const sentId = sentOptions?.findLast(({ checked }) => isOn(checked))?.id
  const chosen =
    fittingOption(choice, names, insured) ?? names.find((name) => optionId(name) === sentId) ?? choice.usual ?? names[0]
  const optionList = names.map((name) => ({ id: optionId(name), name, checked: name === chosen ? '1' : '0' }))
  return { id, name: choice.name, type: String(choice.type), optionList }
}

/** Age ranges and occupation classes follow the insured; an empty text: none fits. */
function fittingOption({ name, type }: Choice, options: string[], { age, classLevel }: Insured) {
  const known = name === '年龄' ? age : type === parameterType.occupationClass ? classLevel : undefined
  return known === undefined ? undefined : (options.find((option) => isWithin(option, Number(known))) ?? '')
}

/** Whether a range such as "1-3类", "18-40" or "4类" holds the number. */
function isWithin(range: string, number: number) {
  const [from, to = from] = range.match(/\d+/g)!.map(Number)
  return from <= number && number <= to
}
