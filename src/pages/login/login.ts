import { reactive, ref } from 'vue'
import { autoSarverIP, uacSarverIP } from '@/config'
import { graceChecker, type CheckRule } from '@/domain/checks'
import { $http, succeeded } from '@/http'
import { openPages, switchTab } from '@/navigator'
import { showNotice } from '@/notices'
import type { Page } from '@/page'
import { homePage } from '@/routes'
import { credentials } from '@/platform/credentials'
import { hideBoard } from '@/platform/keyboard'
import { beginSession, savedLogin, type Agent } from '@/session'
import { storage } from '@/storage'
import { store } from '@/store'
import { checkUpdate } from '@/update'
import { initShieInfo, syncUser } from './platform'

const rules: CheckRule[] = [
  { name: 'username', checkType: 'string', checkRule: '6,10', errorMsg: '账号应为6-10个字符' },
  { name: 'password', checkType: 'string', checkRule: '6,16', errorMsg: '密码应为6-16个字符' },
]

export function useLogin(page: Page) {
  const form = reactive({ username: '', password: '' })
  const version = ref('')

  async function loginFun() {
    hideBoard()
    const values = { ...form, ch: 'car' }
    if (!graceChecker.check(values, rules)) return showNotice(graceChecker.error)

    const agent = await page.during(signIn(values), '登陆中')
    // A slow sign-in may have been overtaken by a second one.
    if (!agent || !openPages.value.includes(page)) return
    syncUser(agent.agentCode)
    switchTab(homePage)
  }

  page.onLoad(async () => {
    const goOn = await checkUpdate()
    if (goOn) {
      Object.assign(form, await savedLogin())
      store.setToken('')
    }
    // Where nothing else will happen by itself, the agent need not wait for the form.
    if (!goOn || !storage.get('token')) return page.uncover()
    page.isLoading(false)
    await loginFun()
  })

  page.onShow(() => {
    version.value = storage.get('version') || '1.0.0'
    storage.remove('addInsureInfo')
    initShieInfo()
  })

  /** A password that was reset meanwhile is not the one in the form. */
  page.offer({ forgetPassword: () => (form.password = '') })

  return { form, version, loginFun }
}

interface LoginForm {
  username: string
  password: string
  ch: string
}

/** Begins a session when the account service accepts the form, which is then remembered. */
async function signIn({ password, ...remembered }: LoginForm) {
  const login = $http.post(uacSarverIP + '/AgentLogin/login', { ...remembered, password })
  const reply = await succeeded<string>(login)
  if (!reply) return
  storage.write('loginInfo', remembered)
  await credentials.write(password)
  return getUserInfo(reply.data)
}

async function getUserInfo(token: string) {
  const reply = await succeeded<Agent>($http.get(autoSarverIP + '/AppAgent/enterServer', { token }), '登录失败')
  if (reply) beginSession(token, reply.data)
  return reply?.data
}
