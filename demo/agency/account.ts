import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import { ok, readForm, readJson, refuse, signedIn } from '../http.ts'
import { acceptsCode, newCode } from '../smsCodes.ts'
import type { Store } from '../store.ts'

export function account(demo: Store) {
  return new Hono()
    .post('/login', async (c) => {
      const { username, password } = await readJson(c)
      const agent = demo.agents.find(({ agentCode }) => agentCode === username)
      if (!agent || demo.passwords.get(username) !== password) return refuse('账号或密码错误')

      const token = randomUUID()
      demo.tokens.set(token, agent)
      return ok(token)
    })

    .post('/getPhoneCode', async (c) => {
      const { phone } = await readForm(c)
      if (!demo.agents.some(({ agentPhone }) => agentPhone === phone)) return refuse('该手机号未注册')

      console.info(`SMS to ${phone}: ${newCode(demo, phone)}`)
      return ok()
    })

    .post('/getPhoneUpdatePwd', async (c) => {
      const { phone, vcode, newPwd } = await readForm(c)
      const agent = demo.agents.find(({ agentPhone }) => agentPhone === phone)
      if (!agent || !acceptsCode(demo, phone, vcode)) return refuse('验证码错误或已失效')

      demo.passwords.set(agent.agentCode, newPwd)
      return ok()
    })

    .post('/modifyPwd', signedIn(demo), async (c) => {
      const { agentCode, oldPwd, newPwd } = await readForm(c)
      if (agentCode !== c.var.agent.agentCode) return refuse('只能修改本人的密码')
      if (demo.passwords.get(agentCode) !== oldPwd) return refuse('旧密码错误')

      demo.passwords.set(agentCode, newPwd)
      return ok()
    })
}
