import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import type { DirectQuote } from '../../../src/domain/directCars/quote.ts'
import { hostedPage } from '../../hostedPage.ts'
import { ok, readForm, readJson, refuse, signedIn } from '../../http.ts'
import { qrCode } from '../../qrCode.ts'
import type { Store } from '../../store.ts'
import { findOffer, type DirectOffer } from './offers.ts'

const pageOf = ({ id }: DirectOffer, c: Context) => new URL(`/2.0/carPayment/${id}`, c.req.url).href

const states: Record<string, string> = { 2: '待支付', 3: '支付成功' }

/** Issues policies, and tells where they are paid. */
export function payments(demo: Store) {
  const guard = signedIn(demo)
  const isSent = (message?: string) => /^\d{4,6}$/.test(message ?? '')

  /** What can be paid now: nothing but a policy that was underwritten. */
  function payable(c: Context, id: string | undefined, answer: (offer: DirectOffer) => Response) {
    const offer = findOffer(demo, c.var.agent, id)
    return offer?.policyState === '2' ? answer(offer) : refuse('保单不在待支付状态')
  }
  const state = (c: Context) => {
    const offer = findOffer(demo, c.var.agent, c.req.query('policyId'))
    return offer?.policyState ? ok(states[offer.policyState] ?? '未支付') : refuse('未查询到支付状态')
  }

  return (
    new Hono()
      .post('/quote/insertPolicy', guard, async (c) => {
        const { quoteId, carInfo } = await readJson<DirectQuote>(c)
        const offer = findOffer(demo, c.var.agent, quoteId)
        if (!offer) return refuse('没有查询到报价')
        if (offer.policyState) return refuse('该报价已生成保单，请到出单记录中查看')
        Object.assign(offer.record.carInfo, carInfo)
        Object.assign(offer.record.carRiskInfos, { submitStatus: 1 })
        offer.policyState = '2'
        return ok({ policyId: offer.id })
      })

      // Every other car needs no code: its insurer knows the applicant.
      .get('/quote/resendMessage', guard, (c) => ok(/[02468]$/.test(c.req.query('licenseNo') ?? '') ? '8888' : ''))
      .get('/zhufeng/getValidCode', guard, () => ok())

      // Insurer 7 tells the address alone. What Alipay shows is the name of a picture, but insurer 6 has a page for all.
      .post('/quote/payOrder', guard, async (c) => {
        const { policyId, payType } = await readForm(c)
        return payable(c, policyId, (offer) => {
          const { channelCode } = offer.record.channelInfo
          const payUrl = payType === '3' && channelCode !== '6' ? `${offer.id}.png` : pageOf(offer, c)
          return ok(channelCode === '7' ? payUrl : { payUrl })
        })
      })
      .get('/zhufeng/getPayUrl', guard, (c) => {
        const { orderId, verifyCode } = c.req.query()
        if (!isSent(verifyCode)) return refuse('验证码不正确')
        return payable(c, orderId?.slice(1), (offer) => ok(pageOf(offer, c)))
      })
      .post('/huahai/payPolicy', guard, async (c) =>
        payable(c, (await readForm(c)).policyId, (offer) => ok(pageOf(offer, c))),
      )
      .get('/yzChannel/getEproposalUrl/:id', guard, (c) =>
        payable(c, c.req.param('id'), (offer) => ok({ payUrl: pageOf(offer, c) })),
      )
      .get('/quote/electronicSignature', guard, (c) =>
        payable(c, c.req.query('id'), (offer) => ok(qrCode(pageOf(offer, c)).toString('base64'))),
      )

      .get('/policy/rbCallBack', guard, state)
      .get('/policy/zyPayStatus', guard, state)
  )
}

/** The page on which a customer pays for their car's policy. */
export function paymentPage(demo: Store) {
  const find = (id?: string) => demo.directOffers.find((offer) => offer.id === id)

  function show(c: Context, offer?: DirectOffer) {
    if (!offer) return c.notFound()
    const { carInfo, carPersonInfo, carRiskInfos } = offer.record
    return c.html(
      hostedPage(
        '车险支付',
        html`<form method="post" action="/2.0/carPayment/${offer.id}">
          <section>
            <h1>车险支付</h1>
            <p>${carInfo.licenseNo}，投保人${carPersonInfo.insuredName}</p>
            <p>保费${carRiskInfos.sumPremium}元</p>
            ${offer.policyState === '2' ? html`<button>确认支付</button>` : html`<p>${states[offer.policyState ?? ''] ?? '订单已失效'}</p>`}
          </section>
        </form>`,
      ),
    )
  }

  return new Hono()
    .get('/2.0/carPayment/:id', (c) => show(c, find(c.req.param('id'))))
    .post('/2.0/carPayment/:id', (c) => {
      const offer = find(c.req.param('id'))
      if (offer?.policyState === '2') offer.policyState = '3'
      return show(c, offer)
    })
    .get('/carCTPay/index.html', (c) => show(c, find(c.req.query('quoteId'))))
    .get('/carImage/:name', (c) => {
      const offer = find(c.req.param('name').replace('.png', ''))
      return offer ? c.body(qrCode(pageOf(offer, c)), 200, { 'content-type': 'image/png' }) : c.notFound()
    })
}
