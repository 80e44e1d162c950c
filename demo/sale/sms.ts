import { Hono } from 'hono'
import { ok, refuse, signedIn } from '../http.ts'
import { acceptsCode, newCode } from '../smsCodes.ts'
import type { Store } from '../store.ts'

/** Confirms customers' phones. The codes stand on the page /demo. */
export function smsCheck(demo: Store) {
  return new Hono()
    .use(signedIn(demo))

    .get('/sendMessage', (c) => {
      const { Mobile = '' } = c.req.query()
      if (!/^1\d{10}$/.test(Mobile)) return refuse('手机号格式不正确')
      newCode(demo, Mobile)
      return ok()
    })

    .get('/checkNum', (c) => {
      const { Mobile = '', code } = c.req.query()
      return acceptsCode(demo, Mobile, code) ? ok() : refuse('验证码错误或已失效')
    })
}
