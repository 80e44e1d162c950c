import { shallowReactive } from 'vue'
import { beginSale, handedOn, openDebits } from './handover'
import { reLaunch } from './navigator'
import { toast } from './prompts'
import { loginPage } from './routes'
import { credentials } from './platform/credentials'
import { storage } from './storage'

/** The sign-in of this run. */
export const session = shallowReactive({ token: '' })

/** The agent's record, kept from the sign-in on. */
export interface Agent {
  agentCode: string
  agentName: string
  agentPhone: string
  agentIdno: string
  agentSex: string | number
  agentBirthday: string
  agentEmail: string
}

export const userInfo = () => storage.read<Partial<Agent>>('userInfo') ?? {}

/** The sign-in form as it is remembered; its password lives in the phone's credential store. */
interface LoginInfo {
  username?: string
  ch?: string
  /** Left by early versions of the app only. */
  password?: string
}

/** What the sign-in form is filled with: nothing without a remembered agent, even where a password outlived the app. */
export async function savedLogin() {
  const remembered = storage.read<LoginInfo>('loginInfo')
  if (!remembered) return { username: '', password: '' }
  const { password, ...loginInfo } = remembered
  if (password) {
    await credentials.write(password)
    storage.write('loginInfo', loginInfo)
  }
  return { username: loginInfo.username ?? '', password: await credentials.read() }
}

export function beginSession(token: string, agent: Agent) {
  session.token = token
  storage.set('token', token)
  storage.write('userInfo', agent)
}

/** Only which premiums may have been taken stays: else they would be taken twice. */
function clearStorage() {
  const debits = openDebits.read()
  storage.clear()
  if (debits) openDebits.write(debits)
}

/** The service has ended the sign-in: nothing of the agent stays on the phone. */
export async function endSession() {
  clearStorage()
  session.token = ''
  await credentials.remove()
  reLaunch(loginPage)
  toast('登录已失效，请重新登录', { duration: 3000 })
}

/** After a new password the sign-in page knows the user name and nothing else. */
export async function forgetPassword() {
  const { username, ch } = storage.read<LoginInfo>('loginInfo') ?? {}
  await credentials.remove()
  clearStorage()
  storage.write('loginInfo', { username, ch })
  session.token = ''
}

/** The agent signs out; the sign-in page stays filled in, but no customer stays on the phone. */
export function signOut() {
  beginSale()
  handedOn.forEach(({ remove }) => remove())
  storage.remove('token')
  storage.remove('shieToken')
  session.token = ''
  reLaunch(loginPage)
}
