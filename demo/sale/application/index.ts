import { Hono } from 'hono'
import type { ApplicationRecord } from '../../../src/domain/application/record.ts'
import { ok, readForm, readJson, refuse, signedIn } from '../../http.ts'
import { findProduct, siteOf } from '../products.ts'
import { findRow, newRow, timeText, type Store } from '../../store.ts'
import { agreementsOf } from './agreements.ts'
import { itemsOf } from './items.ts'
import { isPaid, readRecord, reopen } from './saved.ts'
import { paid } from './submission.ts'

const withdrawn = () => refuse('产品已下架')
const unknown = () => refuse('投保单不存在')

/** The application service: what a form asks, and what agents have answered. */
export function applications(demo: Store) {
  return new Hono()
    .post('/selectInsureItem', signedIn(demo), async (c) => {
      const product = findProduct((await readJson(c)).productId)
      return product ? ok(itemsOf(product)) : withdrawn()
    })

    .post('/selectProtocol', signedIn(demo), async (c) => {
      const product = findProduct((await readForm(c)).prodId)
      return product ? ok(agreementsOf(product, new URL(c.req.url).origin)) : withdrawn()
    })

    .post('/preserve', signedIn(demo), async (c) => {
      const record = await readJson<ApplicationRecord>(c)
      const product = findProduct(record.productId)
      if (!product) return withdrawn()

      const { agent } = c.var
      const changeTime = timeText()
      const content = { ...readRecord(record, product), changeTime }
      if (!record.id) {
        const application = { ...newRow(demo, agent), state: 'draft', createTime: changeTime, ...content } as const
        demo.applications.unshift(application)
        return ok(application.id)
      }
      const application = findRow(demo.applications, agent, record.id)
      if (!application) return unknown()
      if (isPaid(application)) return paid()
      Object.assign(application, content)
      return ok(application.id)
    })

    .post('/insuredInfo', signedIn(demo), async (c) => {
      const application = findRow(demo.applications, c.var.agent, (await readJson(c)).insuredId)
      if (!application) return unknown()
      return ok(reopen(application, findProduct(application.productId)!, siteOf(c)))
    })
}
