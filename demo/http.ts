import type { Context } from 'hono'
import { createMiddleware } from 'hono/factory'
import { HTTPException } from 'hono/http-exception'
import type { Agent } from './data.ts'
import type { Store } from './store.ts'

export const ok = (data: unknown = null, message = '成功') => envelope(200, message, data)
export const refuse = (message: string) => envelope(400, message)
export const fail = () => envelope(500, '服务内部错误')
export const signInEnded = () => envelope(401, '登录已失效，请重新登录')

function envelope(code: number, message: string, data: unknown = null) {
  return Response.json({ code, message, data })
}

export async function readJson<Body = Record<string, string>>(c: Context) {
  expectType(c, 'application/json')
  return c.req.json<Body>()
}

export async function readForm(c: Context): Promise<Record<string, string>> {
  expectType(c, 'application/x-www-form-urlencoded')
  return Object.fromEntries(new URLSearchParams(await c.req.text()))
}

function expectType(c: Context, type: string) {
  if (!c.req.header('content-type')?.startsWith(type)) {
    throw new HTTPException(415, { message: `${c.req.path} takes ${type}` })
  }
}

/** One page of a list: `size` rows, `page` counting from 1. */
export function paged(rows: unknown[], { page = '1', size = '10' }: Record<string, string>) {
  const start = (Number(page) - 1) * Number(size)
  return ok({ list: rows.slice(start, start + Number(size)), total: rows.length })
}

/** Lets only signed-in agents pass; the handlers behind it find theirs under `agent`. */
export function signedIn(demo: Store) {
  return createMiddleware<{ Variables: { agent: Agent } }>(async (c, next) => {
    const agent = demo.tokens.get(c.req.header('token') ?? '')
    if (!agent) return signInEnded()
    c.set('agent', agent)
    await next()
  })
}
