import { Hono } from 'hono'
import { products } from '../catalogue.ts'
import { ok, readJson, refuse, signedIn } from '../http.ts'
import type { State } from '../state.ts'
import { itemsOf } from './items.ts'

/** The application service: what a form asks, and what was answered. */
export function applications(demo: State) {
  return new Hono().use(signedIn(demo)).post('/selectInsureItem', async (c) => {
    const { productId } = await readJson(c)
    const product = products.find(({ id }) => id === productId)
    return product ? ok(itemsOf(product)) : refuse('产品已下架')
  })
}
