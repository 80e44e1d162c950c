import { Hono } from 'hono'
import { ok, signedIn, signInEnded } from '../http.ts'
import type { Store } from '../store.ts'

export function agent(demo: Store) {
  return new Hono()
    .get('/enterServer', (c) => {
      const agent = demo.tokens.get(c.req.query('token') ?? '')
      return agent ? ok(agent) : signInEnded()
    })

    .get('/exitServer', signedIn(demo), (c) => {
      demo.tokens.delete(c.req.header('token')!)
      return ok()
    })
}
