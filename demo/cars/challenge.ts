import type { Agent } from '../data.ts'
import { ok } from '../http.ts'
import { acceptsCode, newCode } from '../smsCodes.ts'
import type { Store } from '../store.ts'

/* The platform's own login: some insurers' systems ask for a code before they answer. It stands on the page /demo. */

const place = ({ agentCode }: Agent) => `车险平台 ${agentCode}`

/** What is answered until the request carries the code that was sent. */
export function challengeTo(demo: Store, agent: Agent, rpaCode = '') {
  if (acceptsCode(demo, place(agent), rpaCode)) return
  const message = rpaCode ? '验证码错误或已失效' : '保险公司系统需要登录验证'
  return Response.json({ code: 1000, message, data: { verificationCodeType: 1, agentCode: agent.agentCode } })
}

export function sendCode(demo: Store, agent: Agent) {
  newCode(demo, place(agent))
  return ok('验证码已发送')
}
