import { Hono } from 'hono'
import { products } from './catalogue.ts'
import { ok, readForm, refuse, signedIn } from './http.ts'
import type { State } from './state.ts'
import { webPage } from './webPage.ts'

const site = '/2.0/partner'

/** The addresses that partners give for the signed-in agent. */
export function partnerLinks(demo: State) {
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

/** The partners' own sites, as far as the app leads there. */
export function partnerPages() {
  const forAgent = (agentCode = '') => (agentCode ? `代理人工号：${agentCode}` : '未带代理人工号')
  return new Hono()
    .get('/insure', (c) => {
      const { product: id, agentCode } = c.req.query()
      const product = products.find((product) => product.id === id)
      return c.html(webPage(product?.prodName ?? '在线投保', ['请在保险公司的网站完成投保。', forAgent(agentCode)]))
    })
    .get('/health-card/card-list', (c) => c.html(webPage('健康卡', ['暂无健康卡', forAgent(c.req.query('agentCode'))])))
    .get('/health-card/gift-record', (c) =>
      c.html(webPage('赠送记录', ['暂无赠送记录', forAgent(c.req.query('agentCode'))])),
    )
}
