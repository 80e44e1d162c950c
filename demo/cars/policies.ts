import { Hono } from 'hono'
import { pdf } from '../pdf.ts'
import type { Store } from '../store.ts'
import { insurerOf, rowOf, type CarQuote } from './quoted.ts'

const kinds = { CI: '交强险保单', BI: '商业险保单' }

/** The policies of an issued order. The platform leaves out how their addresses begin. */
export function policiesOf(quote: CarQuote, host: string) {
  if (quote.status !== 40) return []
  const { ciStartTime, biStartTime } = rowOf(quote)
  const policy = (kind: keyof typeof kinds) => ({
    insuranceTip: kinds[kind],
    policyNo: `P${kind}${quote.id}`,
    epolicyLink: `${host}/2.0/carapp/shie/policies/P${kind}${quote.id}.pdf`,
  })
  return [...(ciStartTime ? [policy('CI')] : []), ...(biStartTime ? [policy('BI')] : [])]
}

/** Whoever knows a policy's address can read it. */
export function policyFiles(demo: Store) {
  return new Hono().get('/:file{P[CB]I\\d+\\.pdf}', (c) => {
    const file = c.req.param('file')
    const quote = demo.carQuotes.find(({ id }) => id === file.slice(3, -4))
    if (!quote) return c.notFound()
    const { licenseNo, applicantName, freameNo, ciStartTime, ciEndTime } = rowOf(quote)
    const document = pdf(kinds[file.slice(1, 3) as keyof typeof kinds], [
      `保险公司：${insurerOf(quote).companyName}`,
      `保单号：${file.slice(0, -4)}`,
      `投保人：${applicantName}`,
      `车牌号：${licenseNo}`,
      `车架号：${freameNo}`,
      `保险期间：${ciStartTime} 至 ${ciEndTime}`,
    ])
    return c.body(document, 200, { 'content-type': 'application/pdf' })
  })
}
