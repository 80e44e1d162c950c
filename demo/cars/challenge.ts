import { randomInt } from 'node:crypto'
import type { Agent } from '../data.ts'
import { ok } from '../http.ts'
import type { Store } from '../store.ts'

/* The platform's own login: some insurers' systems ask for a code before they answer. It stands on the page /demo. */

const place = ({ agentCode }: Agent) => `车险平台 ${agentCode}`

/** What is answered until the request carries the code that was sent. A code counts once. */
export function challengeTo(demo: Store, agent: Agent, rpaCode = '') {
  if (rpaCode && demo.codes.get(place(agent)) === rpaCode) return void demo.codes.delete(place(agent))
  const message = rpaCode ? '验证码错误或已失效' : '保险公司系统需要登录验证'
  return Response.json({ code: 1000, message, data: { verificationCodeType: 1, agentCode: agent.agentCode } })
}

export function sendCode(demo: Store, agent: Agent) {
  demo.codes.set(place(agent), String(randomInt(100_000, 1_000_000)))
  return ok('验证码已发送')
}
