import { reactive, ref } from 'vue'
import { loadPlatform, syncUser } from '@/components/shie/platform'
import { accountServer, carServer, networkTimeout } from '@/config'
import { formFault, ofLength, type Rule } from '@/domain/checks'
import { http, RequestFailure, succeeded, wanted, type Envelope } from '@/http'
import { isOnTop, switchTab } from '@/navigator'
import { toast } from '@/prompts'
import { shown, type Page } from '@/page'
import { homePage } from '@/routes'
import { credentials } from '@/platform/credentials'
import { hideBoard } from '@/platform/keyboard'
import { beginSession, savedLogin, type Agent } from '@/session'
import { storage } from '@/storage'
import { checkUpdate } from '@/update'

const rules: Rule[] = [
  { field: 'username', fits: ofLength(6, 10), fault: '账号应为6-10个字符' },
  { field: 'password', fits: ofLength(6, 16), fault: '密码应为6-16个字符' },
]

export function useLogin(page: Page) {
  const form = reactive({ username: '', password: '' })
  const version = ref('')
  /** Why the agent wasn't signed in by itself. */
  const fault = ref('')
  /** The page is covered until this ends, also when the agent looks at another app meanwhile. */
  let signingIn = false

  async function submit() {
    hideBoard()
    fault.value = ''
    const values = { ...form, ch: 'car' }
    const mistake = formFault(values, rules)
    if (mistake) return toast(mistake)

    signingIn = true
    const agent = await page.during(signIn(page, values))
    signingIn = false
    // Who has looked at another app meanwhile is covered by `onShow`, which nothing else ends.
    if (!agent) return page.uncover()
    syncUser(agent.agentCode)
    switchTab(homePage)
  }

  function showVersion() {
    version.value = storage.get('version') || '1.0.0'
  }

  page.onLoad(async () => {
    const automatic = storage.get('token') !== ''
    signingIn = automatic
    const saved = await savedLogin()
    Object.assign(form, saved)

    const untouched = () => isOnTop(page) && form.username === saved.username && form.password === saved.password
    const goOn = await checkUpdate(untouched).catch((error) => {
      if (error instanceof RequestFailure) fault.value = error.errMsg
      else console.error('update', error)
    })
    // The check has found out which one runs.
    showVersion()
    if (!automatic) return
    if (goOn) await submit()
    signingIn = false
    page.uncover()
  })

  page.onShow(() => {
    if (signingIn) page.cover()
    showVersion()
    // To send the requests takes a phone as long as to draw a good part of the page.
    shown().then(loadPlatform)
  })

  /** A password that was reset meanwhile is not the one in the form. */
  page.offer({ forgetPassword: () => (form.password = '') })

  return { form, version, fault, submit }
}

interface LoginForm {
  username: string
  password: string
  ch: string
}

const timeout = networkTimeout.signIn

/**
 * Begins a session when the account service accepts the form, which is then remembered.
 * A reply that comes when the page is closed begins none: another sign-in may have taken its place.
 */
export async function signIn(page: Page, { password, ...remembered }: LoginForm) {
  const values = { ...remembered, password }
  const login = await succeeded<string>(http.post(accountServer + '/AgentLogin/login', values, { timeout }))
  const token = wanted(login, login?.data)
  if (!token || !isOnTop(page)) return
  storage.write('loginInfo', remembered)
  await credentials.write(password)

  const entering = http.get<Envelope<Agent>>(carServer + '/AppAgent/enterServer', { token }, { timeout })
  const entered = await succeeded(entering, '登录失败')
  const agent = wanted(entered, entered?.data)
  if (!agent || !isOnTop(page)) return
  beginSession(token, agent)
  return agent
}
