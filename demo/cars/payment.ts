import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import { hostedPage } from '../hostedPage.ts'
import { ok, readJson, refuse, signedIn } from '../http.ts'
import { qrCode } from '../qrCode.ts'
import { findRow, type Store } from '../store.ts'
import { rowOf, type CarQuote } from './quoted.ts'

const paymentPage = ({ id }: CarQuote) => `/2.0/carapp/shie/payment/${id}`

/** Customers who have to pay for their car's insurance, with where they do. */
export const unpaid = (demo: Store) =>
  demo.carQuotes.filter(({ status }) => status === 23).map((quote) => ({ ...rowOf(quote), page: paymentPage(quote) }))

/** How long after the payment the insurer issues the policies. */
const issueTime = 20_000

function pay(quote: CarQuote) {
  quote.status = 24
  setTimeout(() => (quote.status = 40), issueTime).unref()
}

/** Leads to the page on which an order is paid. */
export const paymentCodes = (demo: Store) =>
  new Hono().post('/createPayInfo', signedIn(demo), async (c) => {
    const { priceItemId } = await readJson(c)
    const quote = findRow(demo.carQuotes, c.var.agent, String(priceItemId))
    if (quote?.status !== 23) return refuse('订单不在待支付状态，请在订单列表中查看')
    return ok(new URL(`${paymentPage(quote)}/code.png`, c.req.url).href)
  })

/** The page that the code on a payment poster leads to. */
export function paymentPages(demo: Store) {
  const find = (c: Context) => demo.carQuotes.find(({ id }) => id === c.req.param('id'))

  function show(c: Context) {
    const quote = find(c)
    if (!quote) return c.notFound()
    const { licenseNo, applicantName, supplierName, totalPremium, status } = rowOf(quote)
    return c.html(
      hostedPage(
        '车险支付',
        html`<form method="post">
          <section>
            <h1>车险支付</h1>
            <p>${supplierName}，${licenseNo}，投保人${applicantName}</p>
            <p>保费${totalPremium}元</p>
            ${status === 23 ? html`<button>确认支付</button>` : html`<p>${paid(status) ? '支付成功。' : '订单已失效。'}</p>`}
          </section>
        </form>`,
      ),
    )
  }

  return new Hono()
    .get('/:id', show)
    .post('/:id', (c) => {
      const quote = find(c)
      if (quote?.status === 23) pay(quote)
      return show(c)
    })
    .get('/:id/code.png', (c) => {
      const quote = find(c)
      if (!quote) return c.notFound()
      return c.body(qrCode(new URL(paymentPage(quote), c.req.url).href), 200, { 'content-type': 'image/png' })
    })
}

const paid = (status: number) => status === 24 || status === 40
