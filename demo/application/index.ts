import { Hono } from 'hono'
import type { ApplicationRecord } from '../../src/domain/application/record.ts'
import { ok, readForm, readJson, refuse, signedIn } from '../http.ts'
import { findProduct, siteOf } from '../products.ts'
import type { State } from '../state.ts'
import { agreementsOf } from './agreements.ts'
import { itemsOf } from './items.ts'
import { reopen } from './saved.ts'

const withdrawn = () => refuse('产品已下架')

/** The application service: what a form asks, and what agents have answered. */
export function applications(demo: State) {
  const find = (id: string, agentCode: string) =>
    demo.applications.find((application) => application.id === id && application.agentCode === agentCode)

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
      const { agentCode } = c.var.agent
      if (!findProduct(record.productId)) return withdrawn()

      const known = find(record.id, agentCode)
      if (record.id && !known) return refuse('投保单不存在')
      const id = known?.id ?? String(1001 + demo.applications.length)
      demo.applications = [{ ...record, id, agentCode }, ...demo.applications.filter((other) => other !== known)]
      return ok(id)
    })

    .post('/insuredInfo', signedIn(demo), async (c) => {
      const application = find((await readJson(c)).insuredId, c.var.agent.agentCode)
      if (!application) return refuse('投保单不存在')
      return ok(reopen(application, findProduct(application.productId)!, siteOf(c)))
    })
}
