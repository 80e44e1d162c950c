import { ref } from 'vue'
import { underNotice } from '@/components/underNotice'
import { carServer, networkTimeout } from '@/config'
import { namedCodes, nameOfCode } from '@/domain/codes'
import { withoutTime } from '@/domain/date'
import { orBlank } from '@/domain/json'
import { http, succeeded } from '@/http'
import type { Page } from '@/page'
import { signOut, userInfo, type Agent } from '@/session'

const sexes = namedCodes('1 男 | 2 女 | 9 未填写')

function describe(agent: Partial<Agent>) {
  const rows = [
    { label: '工号', value: agent.agentCode },
    { label: '姓名', value: agent.agentName },
    { label: '身份证号', value: agent.agentIdno },
    { label: '手机号', value: agent.agentPhone },
    { label: '性别', value: nameOfCode(sexes, agent.agentSex) },
    { label: '出生日期', value: withoutTime(agent.agentBirthday) },
    { label: '邮箱', value: agent.agentEmail },
  ]
  return rows.map(({ label, value }) => ({ label, value: orBlank(value) }))
}

export function useAgentDetails(page: Page) {
  const rows = ref(describe({}))
  page.onShow(() => {
    rows.value = describe(userInfo())
  })

  async function askToSignOut() {
    if (!(await page.ask({ title: '提示', text: '是否退出登录' }))) return
    const leaving = http.get(carServer + '/AppAgent/exitServer', {}, { timeout: networkTimeout.signIn })
    const reply = await underNotice('正在退出', succeeded(leaving))
    if (reply) signOut()
  }

  return { rows, askToSignOut }
}
