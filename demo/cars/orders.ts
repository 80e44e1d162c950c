import { Hono } from 'hono'
import type { Agent } from '../data.ts'
import { ok, refuse, signedIn } from '../http.ts'
import { rowsOf, type Store } from '../store.ts'
import { policiesOf } from './policies.ts'
import { insurerOf, rowOf, type CarQuote } from './quoted.ts'

/** The agents' car orders, with their policies and what the agency pays for them. */
export function carOrders(demo: Store) {
  const find = (agent: Agent, id: string) => rowsOf(demo.carQuotes, agent).find(({ orderId }) => orderId === id)

  return new Hono()
    .use(signedIn(demo))

    .get('/orderList', (c) => {
      const { pageIndex, pageSize, ...query } = c.req.query()
      const [index, size] = [Number(pageIndex), Number(pageSize)]
      const rows = rowsOf(demo.carQuotes, c.var.agent).filter((quote) => isMeant(quote, query))
      return ok({
        list: rows.slice((index - 1) * size, index * size).map(rowOf),
        pages: Math.ceil(rows.length / size),
      })
    })

    .get('/electricFile/:id', (c) => {
      const quote = find(c.var.agent, c.req.param('id'))
      return quote ? ok(policiesOf(quote, new URL(c.req.url).host)) : refuse('订单不存在')
    })

    .get('/rateInfo/:id', (c) => {
      const quote = find(c.var.agent, c.req.param('id'))
      if (!quote) return refuse('订单不存在')
      // Each insurer has its own rate.
      return ok({ settleCIRate: 4, settleBIRate: 15 + (insurerOf(quote).companyCode % 10) })
    })
}

/** Several codes are joined with commas; what is empty leaves every order in. */
function isMeant(quote: CarQuote, query: Record<string, string>) {
  const { status, companyCode, startDateTime, endDateTime, searchKey = '' } = query
  const { licenseNo, applicantName, vehicleModelName, supplierId } = rowOf(quote)
  const day = quote.priceTime.slice(0, 10)
  const isAmong = (codes: string, code: unknown) => !codes || codes.split(',').includes(String(code))
  return (
    (query.all === 'true' || isAmong(status, quote.status)) &&
    isAmong(companyCode, supplierId) &&
    (!startDateTime || day >= startDateTime) &&
    (!endDateTime || day <= endDateTime) &&
    [licenseNo, applicantName, vehicleModelName].some((text) => text.includes(searchKey))
  )
}
