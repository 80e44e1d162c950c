import { sameCode } from '../codes'
import { chosenOption, parametersOf } from '../trial/choices'
import { isTaken, ridersOf } from '../trial/panel'
import type { RiskItem } from '../trial/product'
import type { InsureForm } from './form'
import { personsOf } from './persons'

/** The main risk's premium, and how much of it the insurer asks for at the insured's age. */
interface Basis {
  /** Whose age counts, and on which side of 18 it is. */
  person: string
  band: string
  threshold: number
  premium: RiskItem['premium']
}

type RiderRule = (rider: RiskItem, basis: Basis) => string | false | undefined

/** Riders whose size depends on the main risk's premium, by risk code. */
const riderRules: Record<string, RiderRule> = {
  '019B22': ({ riskName, amount }, { person, band, threshold, premium }) => {
    const units = Math.min(3, Math.floor(Number(premium) / threshold))
    return (
      100 * units < Number(amount) &&
      `${person}年龄${band}时主险保费每${threshold}元时，当前“${riskName}”附加险可投保100元，当前主险保费为${premium}`
    )
  },
  '019B21': (rider, { person, band, threshold, premium }) => {
    const fixed = parametersOf(rider).find(({ id }) => id === '1e7bba1964954c7f85d88a8826dea6ab')
    if (threshold === 1000 && fixed && !sameCode(chosenOption(fixed)?.name, 10000)) {
      return `${person}年龄小于18周岁时，“${rider.riskName}”附加险${fixed.name}只能选择10000`
    }
    return (
      Number(premium) < threshold &&
      `${person}年龄${band}时主险保费需要大于等于${threshold}元时，才可投保“${rider.riskName}”附加险，当前主险保费为${premium}`
    )
  },
}

function basisOf(form: InsureForm, today: string): Basis {
  const { insured, insuredIsApplicant } = personsOf(form, today)
  return {
    person: insuredIsApplicant ? '投保人' : '被保人',
    ...(insured.age < 18 ? { threshold: 1000, band: '小于18周岁' } : { threshold: 2000, band: '大于等于18周岁' }),
    premium: form.productInfo.mainRisk?.premium,
  }
}

/** Of several riders that don't fit the main risk, the last one is told. */
export function riderFault(form: InsureForm, today: string) {
  const basis = basisOf(form, today)
  const faults = ridersOf(form.productInfo).map((rider) => isTaken(rider) && riderRules[rider.riskCode]?.(rider, basis))
  return faults.findLast(Boolean)
}
