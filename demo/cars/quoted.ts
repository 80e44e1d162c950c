import { addDays, addYears } from '../../src/domain/date.ts'
import type { QuoteForm } from '../../src/domain/shie/quoteForm.ts'
import { orderStates, type QuoteRow } from '../../src/domain/shie/quotes.ts'
import type { PremiumFactor } from '../../src/domain/shie/settings.ts'
import type { Agent } from '../data.ts'
import { rowsOf, type Row, type Store } from '../store.ts'
import { inCents } from './pricing.ts'
import { insurerConfigs } from './settings.ts'

/**
 * What one insurer has quoted for a car. Its id is that of the quote (`priceItemId`). Each quote is an order of its own,
 * which its details, photos and policies are asked for by. What else there is to tell is read from here.
 */
export interface CarQuote extends Row {
  orderId: string
  /** The sales account that quoted. */
  configId: number
  /** What was asked, as it came. */
  form: QuoteForm
  /** 2 quoted, 9 refused, 22 and 30 underwriting, 23 to be paid, 24 paid, 40 issued, -1 withdrawn. */
  status: number
  /** Why it was refused. */
  remark: string
  ciPremium: number
  biPremium: number
  carShipTax: number
  factors: PremiumFactor[]
  priceTime: string
  /** By what they show. */
  photos: Record<string, string[]>
}

/** The other products that the car's quote was asked with. */
export function plansOf({ form }: CarQuote) {
  const { insProductPlans } = form as {
    insProductPlans?: { planName: string; unitAmount: number; insuredNum: number }[]
  }
  return (insProductPlans ?? []).map(({ planName, unitAmount, insuredNum }) => ({
    planName,
    insuredNum,
    insuredPremium: inCents(unitAmount * insuredNum),
  }))
}

export const plansPremiumOf = (quote: CarQuote) =>
  inCents(plansOf(quote).reduce((sum, { insuredPremium }) => sum + insuredPremium, 0))

export const totalOf = (quote: CarQuote) =>
  inCents(quote.ciPremium + quote.biPremium + quote.carShipTax + plansPremiumOf(quote))

export const insurerOf = ({ configId }: CarQuote) =>
  insurerConfigs.find(({ accountInfoList }) => accountInfoList.some(({ apiConfigId }) => apiConfigId === configId))!

/** What all insurers have quoted for the car of an order. */
export function quotesOfOrder(demo: Store, agent: Agent, orderId: string) {
  const quotes = rowsOf(demo.carQuotes, agent)
  const order = quotes.find((quote) => quote.orderId === orderId)
  return quotes.filter(({ form }) => form.carInfo.frameNo === order?.form.carInfo.frameNo)
}

/** As the platform lists it. */
export function rowOf(quote: CarQuote): QuoteRow {
  const { form, factors, status } = quote
  const { companyCode, companyName, companyLogoUrl } = insurerOf(quote)
  return {
    orderId: quote.orderId,
    priceItemId: quote.id,
    configId: quote.configId,
    supplierId: companyCode,
    supplierName: companyName,
    companyLogoUrl,
    status,
    statusDesc: orderStates.find(({ code }) => code === String(status))?.name ?? '',
    totalPremium: totalOf(quote),
    ciPremium: quote.ciPremium,
    biPremium: quote.biPremium,
    carShipTax: quote.carShipTax,
    ciStartTime: form.ciBeginDate ?? '',
    ciEndTime: yearAfter(form.ciBeginDate),
    ciSlipNo: form.ciBeginDate ? `CI${quote.id}` : '',
    biStartTime: form.biBeginDate ?? '',
    biEndTime: yearAfter(form.biBeginDate),
    biSlipNo: form.biBeginDate ? `BI${quote.id}` : '',
    priceTime: quote.priceTime,
    licenseNo: form.carInfo.licenseNo,
    applicantName: form.applicantInfo.name || form.ownerInfo.name,
    freameNo: form.carInfo.frameNo,
    vehicleModelName: form.carInfo.autoModelName,
    carPrice: form.carInfo.carPrice,
    quoteMsg: quote.remark,
    remark: quote.remark,
    policyExtInfo: factors.length ? JSON.stringify(factors) : '',
  }
}

const yearAfter = (day?: string | null) => (day ? addDays(addYears(day.slice(0, 10), 1), -1) : '')
