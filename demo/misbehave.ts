import type { Context, MiddlewareHandler, Next } from 'hono'
import { matchedRoutes } from 'hono/route'
import { fail, refuse, signInEnded } from './http.ts'
import type { Store } from './store.ts'

export const answers = [
  ['normal', '正常'],
  ['401', '登录失效（401）'],
  ['500', '服务出错（500）'],
  ['http500', 'HTTP 状态 500'],
  ['refused', '拒绝'],
  ['empty', '空白回答'],
  ['slow', '慢 3 秒'],
  ['silent', '不回答'],
  ['lost', '办理后断线'],
] as const

export type Answer = (typeof answers)[number][0]

export interface Rule {
  /** The end of the request's path. */
  path: string
  kind: Answer
  /** How many requests the rule still holds for. */
  times: number
}

const behaviours: Record<Answer, (c: Context, next: Next) => Response | Promise<Response | void>> = {
  normal: (_, next) => next(),
  401: signInEnded,
  500: fail,
  http500: (c) => c.text('Internal Server Error', 500),
  refused: () => refuse('服务拒绝了这次请求'),
  empty: (c) => c.body(null, 200),
  slow: async (_, next) => {
    await new Promise((resolve) => setTimeout(resolve, 3000))
    await next()
  },
  silent: (c) =>
    new Promise((resolve) => {
      c.req.raw.signal.addEventListener('abort', () => resolve(c.body(null)))
    }),
  async lost(c, next) {
    await next()
    c.res = new Response(new ReadableStream({ pull: (reply) => reply.error(new Error('lost')) }))
  },
}

/** The rule for the first of these paths that has one. */
export function ruleFor(demo: Store, ...paths: string[]) {
  return demo.rules.find((rule) => rule.times > 0 && paths.some((path) => path.endsWith(rule.path)))
}

export function misbehave(demo: Store): MiddlewareHandler {
  return async (c, next) => {
    // Middleware matches every method.
    const service = matchedRoutes(c).findLast(({ method }) => method !== 'ALL')
    const rule = ruleFor(demo, c.req.path, service?.path ?? '')
    if (!rule) return next()

    rule.times--
    return behaviours[rule.kind](c, next)
  }
}
