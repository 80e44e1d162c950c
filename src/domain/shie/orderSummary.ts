import { fact, type Fact } from '../facts/fact'
import type { Summary } from '../facts/summary'
import { sumMoney } from '../money'
import type { QuoteRow } from './quotes'
import { toneOf } from './states'

/** "2026-03-05 09:07:12" as 03月05日 09:07. */
const dayAndTime = (time = '') => time.replace(/^\d+-(\d+)-(\d+).(\d+:\d+).*$/, '$1月$2日 $3')

const isPriced = ({ totalPremium }: QuoteRow) => Number(totalPremium) > 0

/** A car order as the list shows it: among all orders the car, among those that go on what they have come to. */
export function orderSummary(order: QuoteRow, goesOn: boolean): Summary {
  const { licenseNo, status, statusDesc, totalPremium, priceTime, applicantName, vehicleModelName } = order
  return {
    title: licenseNo,
    picture: order.companyLogoUrl,
    state: status ? { text: statusDesc, meaning: toneOf(status) } : undefined,
    figures: [
      fact('保费', goesOn || isPriced(order) ? `¥${sumMoney([totalPremium])}` : '', 'price'),
      fact('报价时间', dayAndTime(priceTime)),
    ],
    facts: [
      fact('保险公司', order.supplierName),
      ...(goesOn ? [] : [fact('投保人', applicantName), fact('车型', vehicleModelName)]),
    ],
  }
}

/** Who applies, and the two policies of the order, each with the sign that marks it. `isSent`: they have numbers. */
export function markedFacts(order: QuoteRow, isSent: boolean): { mark: string; facts: Fact[] }[] {
  const policy = (slip: string, begins: string, ends: string) => [
    ...(isSent && slip ? [fact('投保单号', slip)] : []),
    fact('起保时间', begins),
    fact('终保时间', ends || '--'),
  ]
  const { biSlipNo, biStartTime, biEndTime, ciSlipNo, ciStartTime, ciEndTime } = order
  return [
    { mark: '投', facts: [fact('投保人', order.applicantName)] },
    ...(biStartTime ? [{ mark: '商', facts: policy(biSlipNo, biStartTime, biEndTime) }] : []),
    ...(ciStartTime ? [{ mark: '交', facts: policy(ciSlipNo, ciStartTime, ciEndTime) }] : []),
  ]
}
