import { Hono } from 'hono'
import { html } from 'hono/html'
import { ok, readForm, refuse, signedIn } from './http.ts'
import type { State } from './state.ts'

const partnerSite = '/2.0/partner'

/** The addresses that partners give for the signed-in agent. */
export function partnerLinks(demo: State) {
  return new Hono()
    .get('/jianyi/jumpUrl', signedIn(demo), (c) => {
      const { path } = c.req.query()
      return path ? ok(addressFor(c.var.agent.agentCode, path, c.req.url)) : refuse('缺少页面路径')
    })

    .post('/insured/getXinMeiUrl', signedIn(demo), async (c) => {
      const { prodCode } = await readForm(c)
      if (!prodCode) return refuse('缺少产品代码')
      return ok(addressFor(c.var.agent.agentCode, `/insure?product=${prodCode}`, c.req.url))
    })
}

function addressFor(agentCode: string, path: string, base: string) {
  const address = new URL(partnerSite + path, base)
  address.searchParams.set('agentCode', agentCode)
  return address.href
}

const titles: Record<string, string> = {
  '/insure': '在线投保',
  '/news': '资讯',
  '/health-card/card-list': '健康卡',
  '/health-card/gift-record': '赠送记录',
}

/** The partners' own web pages: each says what it is and for whom it was opened. */
export function partnerPages() {
  return new Hono().get('/*', (c) => {
    const path = c.req.path.slice(partnerSite.length)
    return c.html(
      html`<!doctype html>
        <html lang="zh-CN">
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width" />
          <title>${titles[path] ?? '合作伙伴'}</title>
          <body style="margin: 0; padding: 64px 24px; text-align: center; font: 16px/1.8 system-ui; color: #333">
            <h1 style="font-size: 22px">${titles[path] ?? '合作伙伴'}</h1>
            <p>合作伙伴的演示页面</p>
            ${Object.entries(c.req.query()).map(([name, value]) => html`<p>${name}：${value}</p>`)}
          </body>
        </html>`,
    )
  })
}
