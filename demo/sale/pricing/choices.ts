import { amountType, parameterType } from '../../../src/domain/trial/product.ts'
import type { AmountRule, Choice } from './tariff.ts'

/*
 * What many products let the agent choose. Each option stands with what it makes of the price: `{ 男: 1.1, 女: 1 }`.
 */

const choiceOf =
  (name: string, type: number) =>
  (options: Choice['options'], details: Partial<Choice> = {}): Choice => ({ name, type, options, ...details })

export const sex = choiceOf('性别', parameterType.insuredSex)
export const applicantSex = choiceOf('投保人性别', parameterType.applicantSex)
export const occupationClass = choiceOf('职业类别', parameterType.occupationClass)
export const payment = choiceOf('交费期间', parameterType.paymentPeriod)
export const frequency = choiceOf('交费频率', parameterType.paymentFrequency)
export const customerKind = choiceOf('客户类型', parameterType.customerKind)
export const socialSecurity = choiceOf('社保', parameterType.socialSecurity)
export const term = choiceOf('保障期间', parameterType.choice)

/** A choice of the product's own. */
export const own = (name: string, options: Choice['options'], details?: Partial<Choice>) =>
  choiceOf(name, parameterType.choice)(options, details)

/** An amount between bounds, in steps. */
export const typed = (name: string, least: number, most: number, step: number, usual = least): AmountRule => ({
  name,
  type: amountType.typed,
  least,
  most,
  step,
  usual,
})

/** Amounts to choose from, the least one first. */
export const offered = (list: number[], name = '保额'): AmountRule => ({
  name,
  type: amountType.chosen,
  least: list[0],
  most: list.at(-1)!,
  step: list[0],
  usual: list[0],
  list,
})

export const shares = (most: number): AmountRule => ({
  name: '份数',
  type: amountType.shares,
  least: 1,
  most,
  step: 1,
  usual: 1,
})
