import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import { isPaid, namesOf, premiumOf, type Application } from './application/saved.ts'
import { hostedPage } from '../hostedPage.ts'
import { ok, readForm, readJson, refuse, signedIn } from '../http.ts'
import { findPolicy } from './companies.ts'
import { findProduct, siteOf } from './products.ts'
import { qrCode } from '../qrCode.ts'
import { findRow, type Store } from '../store.ts'

/** Where the customer signs an application, and where it is paid. */
export const signingPage = (c: Context, application: Application) =>
  `${siteOf(c)}/insurer/signature?name=${encodeURIComponent(namesOf(application).applicant)}&id=${application.id}`
export const paymentPage = (c: Context, id = '') => `${siteOf(c)}/insurer/payment?id=${id}`

/** What the agency's payment page is opened with. */
export const hostedPayment = (c: Context, id: string) => ({
  familyQuestionnaireId: id,
  zaOrderNo: `Z${id}`,
  redirectPage: String(Date.now()),
  productCode: 'signed',
  insuredUrl: encodeURIComponent(paymentPage(c, id)),
})

const unknown = () => refuse('投保单不存在')

/** Leads to the pages on which applications are signed and paid. */
export function signingAndPayment(demo: Store) {
  /** As a code to scan, or as an address. */
  const payPath = (c: Context, id = '', payType = '') =>
    ok({ path: payType === '03' ? `${siteOf(c)}/insurer/paymentCode?id=${id}` : paymentPage(c, id) })

  return new Hono()
    .post('/api/insured/shareHtml', signedIn(demo), async (c) => {
      const application = findRow(demo.applications, c.var.agent, (await readForm(c)).insuredId)
      if (!application) return unknown()
      const { prodName, shareImageUrl } = findProduct(application.productId)!
      return ok({
        path: signingPage(c, application),
        title: `${prodName}投保签名`,
        desc: `${namesOf(application).applicant}，请您阅读并签署投保资料`,
        img: siteOf(c) + shareImageUrl,
      })
    })

    .get('/api/insured/sendPayUrl', signedIn(demo), (c) => {
      const { id, payType } = c.req.query()
      return findRow(demo.applications, c.var.agent, id) ? payPath(c, id, payType) : unknown()
    })

    .post('/api/insured/YanZhaoPay', signedIn(demo), async (c) => {
      const { insuredId, totalFee } = await readForm(c)
      const application = findRow(demo.applications, c.var.agent, insuredId)
      if (!application) return unknown()
      const isRight = Number(totalFee) === Math.round(Number(premiumOf(application)) * 100)
      const order = isRight
        ? { Status: 0, CodeUrl: paymentPage(c, insuredId) }
        : { Status: 1, ReturnMsg: '支付金额有误' }
      return ok(JSON.stringify(order))
    })

    .post('/api/tkGroup/pay', signedIn(demo), async (c) => {
      const { tradeNo, payType } = await readForm(c)
      // The order lists know a company's application by its policy.
      return payPath(c, findPolicy(demo, c.var.agent, tradeNo)?.id ?? tradeNo, payType)
    })

    .post('/api/tkGroup/batchPay', signedIn(demo), async (c) => {
      const { tradeNo, payType } = await readForm(c)
      return payPath(c, tradeNo, payType)
    })

    .post('/api/insured/submitBank', signedIn(demo), async (c) => {
      const { payAgain, insuredDataVoList } = await readJson<{
        payAgain: string
        insuredDataVoList: { insuredId: string }[]
      }>(c)
      const application = findRow(demo.applications, c.var.agent, insuredDataVoList[0].insuredId)
      if (!application) return unknown()
      if (payAgain === '0') application.state = 'effective'
      return ok(payAgain === '0' ? '划款成功' : '已转线下批次')
    })
}

/** What customers do on a page of their own, and what it makes of their application. */
const steps = {
  signature: {
    title: '电子签名',
    text: '已阅读投保书和保险条款，同意投保',
    button: '确认签名',
    done: '签名已完成。',
    isDone: (application: Application) => application.state === 'signed' || isPaid(application),
    state: 'signed',
  },
  payment: {
    title: '在线支付',
    text: '投保',
    button: '确认支付',
    done: '支付成功。',
    isDone: isPaid,
    state: 'effective',
  },
} as const

/** The pages that customers see, in the app or from a link. */
export function customerPages(demo: Store) {
  const find = (c: Context) => demo.applications.find(({ id }) => id === c.req.query('id'))

  function show(c: Context, step: (typeof steps)[keyof typeof steps]) {
    const application = find(c)
    if (!application) return c.html(hostedPage(step.title, html`<section>投保单不存在</section>`))
    const { applicant } = namesOf(application)
    const agent = demo.tokens.get(c.req.query('token') ?? '')
    return c.html(
      hostedPage(
        step.title,
        html`<form method="post">
          <section>
            <h1>${step.title}</h1>
            <p>${findProduct(application.productId)?.prodName}，保费${premiumOf(application)}元</p>
            <p>${applicant}${step.text}${agent ? `，代理人${agent.agentName}在场` : ''}。</p>
            ${step.isDone(application) ? html`<p>${step.done}</p>` : html`<button>${step.button}</button>`}
          </section>
        </form>`,
      ),
    )
  }

  const app = new Hono().get('/signature', (c, next) => (c.req.query('id') ? next() : c.html(partysPage(c))))
  for (const [name, step] of Object.entries(steps)) {
    app.get(`/${name}`, (c) => show(c, step))
    app.post(`/${name}`, (c) => {
      const application = find(c)
      if (application && !step.isDone(application)) application.state = step.state
      return show(c, step)
    })
  }
  return app.get('/paymentCode', (c) =>
    c.body(qrCode(paymentPage(c, c.req.query('id'))), 200, { 'content-type': 'image/png' }),
  )
}

/** Where applicant and insured sign one after the other, before their application is submitted. */
function partysPage(c: Context) {
  const { name = '' } = c.req.query()
  const signature = [`/signature/${name}.png`, `${name}已签名`].map(encodeURIComponent).join(';')
  return hostedPage(
    '电子签名',
    html`<section>
      <h1>电子签名</h1>
      <p>${name}已阅读投保书和保险条款，同意投保。</p>
      <button data-open="/pages/index/signViewAXTB?types=1&info=${signature}">确认签名</button>
    </section>`,
  )
}
