import { amountType, parameterType } from '../../src/domain/trial/product.ts'
import type { AmountRule, Choice } from './tariff.ts'

/** The choices and amounts that most products have. */

export const sex = (man: number, woman: number): Choice => ({
  name: '性别',
  type: parameterType.insuredSex,
  options: { 男: man, 女: woman },
})

export const applicantSex: Choice = {
  name: '投保人性别',
  type: parameterType.applicantSex,
  options: { 男: 1.25, 女: 1 },
}

export const payment = (options: Record<string, number>, usual?: string): Choice => ({
  name: '交费期间',
  type: parameterType.paymentPeriod,
  options,
  usual,
})

export const term = (options: Record<string, number>, usual?: string): Choice => ({
  name: '保障期间',
  type: parameterType.choice,
  options,
  usual,
})

export const frequency: Choice = {
  name: '交费频率',
  type: parameterType.paymentFrequency,
  options: { '12-年交': 1, '1-月交': 0.088 },
}

export const socialSecurity: Choice = {
  name: '社保',
  type: parameterType.socialSecurity,
  options: { 有社保: 1, 无社保: 1.8 },
}

export const occupationClass = (options: Record<string, number>): Choice => ({
  name: '职业类别',
  type: parameterType.occupationClass,
  options,
})

export const typed = (name: string, least: number, most: number, step: number, usual = least): AmountRule => ({
  name,
  type: amountType.typed,
  least,
  most,
  step,
  usual,
})

/** The first amount is the least one. */
export const offered = (list: number[], usual = list[0]): AmountRule => ({
  name: '保额',
  type: amountType.chosen,
  least: list[0],
  most: list.at(-1)!,
  step: list[0],
  usual,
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
