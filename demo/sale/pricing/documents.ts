import { Hono } from 'hono'
import { html } from 'hono/html'
import { productRules } from '../../../src/domain/productRules.ts'
import { products } from '../catalogue.ts'
import { hostedPage } from '../../hostedPage.ts'
import { tariffOf } from './tariffs.ts'
import { texts } from './texts.ts'

const service = '/prod/api/product'

export const documentsAddress = (site: string, productId: string) => `${site}${service}/document/${productId}/`
export const noticeAddress = (site: string, productId: string) => `${site}${service}/notice/${productId}`

/** The clauses of a risk, and the notice that an insurer has on a page of its own. Anyone may read them. */
export function productDocuments() {
  const find = (productId: string) => products.find(({ id }) => id === productId)
  return new Hono()
    .get('/document/:id/:risk', (c) => {
      const product = find(c.req.param('id'))
      const { main, riders = [] } = product ? tariffOf(product) : {}
      const risk = [main, ...riders].find((risk) => risk?.code === c.req.param('risk'))
      if (!risk) return c.notFound()
      return c.html(
        hostedPage(
          '保险条款',
          html`<section>
            <h1>${risk.name}条款</h1>
            <p>本合同由保险条款、保险单、投保书和批注构成。</p>
            ${risk.protections?.map(({ title, text }) => html`<p>${title}：${text || '按合同约定给付。'}</p>`)}
            <p>自签收合同次日起有15天犹豫期，期间解除合同退还全部保险费。</p>
          </section>`,
        ),
      )
    })

    .get('/notice/:id', (c) => {
      const product = find(c.req.param('id'))
      if (!product) return c.notFound()
      const { application: own } = productRules[product.id] ?? {}
      const application = (points: string) =>
        own
          ? `${own.page}?questionnaireId=N20240601`
          : `/pages/product/insureInfo?impartcode=${points}&serialNumber=N20240601`
      return c.html(
        hostedPage(
          '健康告知',
          html`<section>
            <h1>${product.prodName}</h1>
            <p>被保险人有以下情况时，由保险公司核保后决定是否承保。</p>
            ${texts[product.kind].health.map((point) => html`<p>· ${point}</p>`)}
            <button data-open="${application('1')}">有，提交核保</button>
            <button data-open="${application('')}">以上都没有</button>
          </section>`,
        ),
      )
    })
}
