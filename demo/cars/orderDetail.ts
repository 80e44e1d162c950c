import { Hono } from 'hono'
import { newCarPlate, type CoverItem } from '../../src/domain/shie/quoteForm.ts'
import type { CoverKind } from '../../src/domain/shie/settings.ts'
import type { Agent } from '../data.ts'
import { ok, refuse, signedIn } from '../http.ts'
import { rowsOf, type Store } from '../store.ts'
import { insurerOf, plansOf, plansPremiumOf, rowOf, totalOf, type CarQuote } from './quoted.ts'
import { coverKinds } from './settings.ts'

/** What is known of car orders, by their id or by the car's plate. */
export function orderDetails(demo: Store) {
  const detail = (agent: Agent, isMeant: (quote: CarQuote) => boolean) => {
    const quote = rowsOf(demo.carQuotes, agent).find(isMeant)
    return quote ? ok(orderDetailOf(quote, agent)) : refuse('订单不存在')
  }
  return new Hono()
    .use(signedIn(demo))
    .get('/orderDetail/:id', (c) => detail(c.var.agent, ({ orderId }) => orderId === c.req.param('id')))
    .get('/orderDetailByLicenseNOAndCityCode/:city/:plate', (c) => {
      const { city, plate } = c.req.param()
      const isOfCar = (quote: CarQuote) =>
        plate !== newCarPlate && quote.form.carInfo.licenseNo === plate && insurerOf(quote).cityCode === city
      return detail(c.var.agent, isOfCar)
    })
}

/** A car order with all that there is to tell of it. */
function orderDetailOf(quote: CarQuote, agent: Agent) {
  const { form, factors, ciPremium, biPremium, carShipTax } = quote
  const { orderId, priceItemId, configId, supplierId, supplierName, status, statusDesc, remark, ...row } = rowOf(quote)
  const { cityCode, cityName } = insurerOf(quote)
  const { sameToCarOwner, sameToApplicant, ownerInfo, carTaxInfo, ciBeginDate, biBeginDate } = form
  const applicantInfo = sameToCarOwner ? { ...form.applicantInfo, ...ownerInfo } : form.applicantInfo
  return {
    orderId,
    priceItemId,
    configId,
    supplierId,
    status,
    statusDesc,
    remark,
    bizInfo: { supplierName, cityCode, cityName, agentName: agent.agentName },
    sameToCarOwner,
    sameToApplicant,
    carTaxInfo,
    carInfo: withNumbers(form.carInfo),
    ownerInfo: withNumbers(ownerInfo),
    applicantInfo: withNumbers(applicantInfo),
    insuredInfo: withNumbers(sameToApplicant ? applicantInfo : form.insuredInfo),
    coverageList: coversOf(quote),
    productPlanList: plansOf(quote),
    ciPremium,
    biPremium,
    carshipTax: carShipTax,
    totalPremium: totalOf(quote),
    fcPremium: plansPremiumOf(quote),
    ciBeginDate,
    biBeginDate,
    ciEndDate: row.ciEndTime,
    biEndDate: row.biEndTime,
    ciSlipNo: row.ciSlipNo,
    biSlipNo: row.biSlipNo,
    exInfoList: factors.length ? JSON.stringify(factors) : '',
  }
}

/** The platform keeps codes as numbers where they look like one: "1", but not "02" or "K31". */
function withNumbers<T extends object>(record: T) {
  const kept = ([field, value]: [string, unknown]) =>
    `${field}Label` in record && String(Number(value)) === value ? Number(value) : value
  return Object.fromEntries(Object.entries(record).map((entry) => [entry[0], kept(entry)])) as T
}

const kinds = (coverKinds as CoverKind[]).flatMap((kind) => [kind, ...(kind.childRiskInfoList ?? [])])
const kindOf = ({ coverageCode }: CoverItem) => kinds.find(({ riskCode }) => riskCode === coverageCode)

/** The commercial covers share their premium: each costs half of what those before it have left, services nothing. */
function coversOf({ form, ciPremium, biPremium }: CarQuote) {
  let left = Math.round(biPremium * 100)
  const covers = (form.coverageList ?? []).map((item) => ({ item, kind: kindOf(item) }))
  const last = covers.findLast(({ kind }) => kind?.type === 2)
  return covers.map(({ item, kind }) => {
    const share = kind?.type !== 2 ? 0 : kind === last?.kind ? left : Math.round(left / 2)
    left -= share
    return { ...item, coverageName: kind?.riskName, insuredPremium: kind?.type === 1 ? ciPremium : share / 100 }
  })
}
