import { Hono } from 'hono'
import { namesOf } from './application/saved.ts'
import { products } from './catalogue.ts'
import { ok, readForm, refuse, signedIn } from '../http.ts'
import { findProduct, siteOf } from './products.ts'
import { findRow, type Store } from '../store.ts'

/** Customers confirm that their policy has come. */
export function receipts(demo: Store) {
  return (
    new Hono()
      .post('/api/insured/receipt', signedIn(demo), async (c) => {
        const application = findRow(demo.applications, c.var.agent, (await readForm(c)).insuredId)
        return application
          ? ok(`${siteOf(c)}/insurer/policyReceipt?insuredId=${application.id}`)
          : refuse('投保单不存在')
      })

      .post('/api/insured/receiptShareHtml', signedIn(demo), async (c) => {
        const application = findRow(demo.applications, c.var.agent, (await readForm(c)).insuredId)
        if (!application) return refuse('投保单不存在')
        const { prodName, shareImageUrl } = findProduct(application.productId)!
        return ok({
          path: `${siteOf(c)}/insurer/policyReceipt?insuredId=${application.id}`,
          title: `${prodName}回执`,
          desc: `${namesOf(application).applicant}，请您阅读电子保单并确认签收`,
          img: siteOf(c) + shareImageUrl,
        })
      })

      // One insurer handles them on its own site, product by product.
      .get('/api/product/productListByInsOrganCodeId', signedIn(demo), (c) => {
        const sold = products.filter(({ insOrganCodeId }) => insOrganCodeId === c.req.query('insOrganCodeId'))
        const listed = sold.map(({ id, prodName }) => ({ prodName, prodCode: id }))
        return ok([...listed, { prodName: '长澍安康两全保险（已停售）', prodCode: 'withdrawn' }])
      })
      .get('/api/insured/getReceiptPath', signedIn(demo), (c) => {
        const product = findProduct(c.req.query('productCode') ?? '')
        return ok(product ? `${siteOf(c)}/insurer/waitTask/index.do?productCode=${product.id}` : '')
      })
  )
}
