import { Hono } from 'hono'
import { html } from 'hono/html'
import { products } from './catalogue.ts'
import { hostedPage } from '../hostedPage.ts'
import { ok, readForm, refuse, signedIn } from '../http.ts'
import type { Store } from '../store.ts'

const site = '/2.0/partner'

/** The addresses that partners give for the signed-in agent. */
export function partnerLinks(demo: Store) {
  return new Hono()
    .get('/jianyi/jumpUrl', signedIn(demo), (c) => {
      const { path } = c.req.query()
      if (!path) return refuse('缺少页面路径')
      return ok(`${new URL(site + path, c.req.url)}?agentCode=${c.var.agent.agentCode}`)
    })

    .post('/insured/getXinMeiUrl', signedIn(demo), async (c) => {
      const { prodCode } = await readForm(c)
      if (!prodCode) return refuse('缺少产品代码')
      return ok(`${new URL(site + '/insure', c.req.url)}?agentCode=${c.var.agent.agentCode}&prodCode=${prodCode}`)
    })
}

/** What the app asks insurers through the agency's gateway. */
export function insurerGateways(demo: Store) {
  return new Hono().get('/zhongAn/questionnaireId', signedIn(demo), (c) =>
    ok({ redirectPage: new URL('/2.0/insurer/questionnaire', c.req.url).href }),
  )
}

/** The partners' own sites, as far as the app leads there. */
export function partnerPages() {
  return new Hono()
    .get('/insure', (c) => {
      const { product: id, agentCode } = c.req.query()
      const product = products.find((product) => product.id === id)
      return c.html(partnerPage(product?.prodName ?? '在线投保', '请在本页完成投保。', agentCode))
    })
    .get('/cars', (c) => c.html(partnerPage('车险投保', '请在本页完成报价和投保。', c.req.query('agentCode'))))
    .get('/health-card/card-list', (c) => c.html(partnerPage('健康卡', '暂无健康卡', c.req.query('agentCode'))))
    .get('/health-card/gift-record', (c) => c.html(partnerPage('赠送记录', '暂无赠送记录', c.req.query('agentCode'))))
}

function partnerPage(title: string, text: string, agentCode = '未提供') {
  return hostedPage(
    title,
    html`<section>
      <h1>${title}</h1>
      <p>${text}</p>
      <p>代理人工号：${agentCode}</p>
    </section>`,
  )
}
