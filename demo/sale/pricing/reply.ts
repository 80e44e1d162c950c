import { inTenThousands, readDecimal, writeDecimal, type Amount } from '../../../src/domain/money.ts'
import {
  amountType,
  type RiskItem,
  type RiskParameter,
  type RiskProtection,
} from '../../../src/domain/trial/product.ts'
import type { Chosen } from './chosen.ts'
import { idOf, optionIds, parameterId } from './ids.ts'
import { multiply } from './premium.ts'
import type { Choice, Risk } from './tariff.ts'

/** A main risk as the app knows it. Codes come now as numbers, now as texts, as the real services have them. */
export function riskItem({ risk, amount, most, options }: Chosen, premium: string): RiskItem {
  const { code, id = idOf(code), name, lasting = '', choices = [] } = risk
  return {
    riskId: id,
    riskCode: code,
    riskName: name,
    lengthRiskLog: lasting,
    countName: risk.amount?.name ?? '保额',
    amountType: risk.amount?.type ?? amountType.chosen,
    amount,
    minAmount: risk.amount?.least,
    maxAmount: risk.amount && most,
    rangeAmountMultiple: risk.amount?.step,
    fixedAmountList: risk.amount?.list ?? [],
    premium: asSent(premium),
    parameterList: choices.map((choice) => parameterOf(risk, choice, options[choice.name])),
  }
}

export function riderItem(rider: Chosen, premium: string, offered: boolean): RiskItem {
  return {
    ...riskItem(rider, premium),
    insured: rider.taken ? 1 : 0,
    showFlag: offered ? 1 : 0,
    attachType: rider.risk.mandatory ? '1' : '2',
    exemptFlag: rider.risk.waiverFor ? '1' : '0',
  }
}

function parameterOf(risk: Risk, choice: Choice, chosen: string): RiskParameter {
  const options = Object.entries(optionIds(risk, choice))
  return {
    id: parameterId(risk, choice),
    name: choice.name,
    type: String(choice.type),
    optionList: options.map(([name, id]) => ({ id, name, checked: name === chosen ? '1' : '0' })),
  }
}

/** What a risk pays, in the amount that was chosen. */
export function protectionsOf({ risk, amount }: Chosen): RiskProtection[] {
  return (risk.protections ?? []).map(({ title, pays = '', text = '' }) => ({
    title,
    shortTitle: typeof pays === 'number' ? inWords(multiply([amount, pays])) : pays,
    description: text && `<p>${text}</p>`,
  }))
}

const inWords = (money: string) =>
  Number(money) < 10000 ? `${Number(money)}元` : `${writeDecimal(inTenThousands(readDecimal(money)!))}万元`

/** Whole amounts come as numbers, others as texts. */
export const asSent = (money: string): Amount => (money.endsWith('.00') ? Number(money) : money)
