import { shallowReactive } from 'vue'
import {
  beginSale,
  carSettings,
  carToken,
  chargingPosts,
  lastCity,
  lastPlates,
  newestSeen,
  notes,
  sale,
  seenMessages,
} from './handover'
import { reLaunch } from './navigator'
import { lasting as lastingQuestions, tell, toast } from './prompts'
import { loginPage } from './routes'
import { credentials } from './platform/credentials'
import { forgetFiles } from './platform/documents'
import { storage } from './storage'

/** The sign-in of this run. */
export const session = shallowReactive({ token: '' })

/**
 * The address of a web page that knows the agent by a token; without a page there is none. The token ends the query:
 * before the "#", or behind it where the query stands there.
 */
export function withToken(address = '', name = 'token', token = session.token) {
  const parameter = `${address.includes('?') ? '&' : '?'}${name}=${token}`
  return address && address.replace(/(#[^?]*)?$/, (fragment) => parameter + fragment)
}

/** The agent's record, kept from the sign-in on. */
export interface Agent {
  /** Names the agent to the pages that customers get. It credits them with the sale, and opens nothing else. */
  shareToken?: string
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

/** What is about the agent and the app only. */
const lasting = [
  'loginInfo',
  'userInfo',
  // What the agent has seen already.
  seenMessages.newest.key,
  seenMessages.ofKinds.key,
  newestSeen.renewal.key,
  newestSeen.plan.key,
  ...Object.values(carSettings).map(({ key }) => key),
]

/**
 * What an agent finds again at the next start of the app: their sign-in at the car platform, where they quoted cars last,
 * which ones, and the charging posts.
 */
const own = [carToken.key, lastCity.key, lastPlates.key, chargingPosts.key]

/**
 * Forgets everything else: what is new in storage may name customers, and documents and photos do. Late replies write
 * none back. What was noted of single records always stays, else premiums would be taken twice; so does the app's
 * version, which is asked at the start.
 */
function forgetAllBut(...kept: string[]) {
  beginSale()
  storage.clear('version', ...Object.values(notes).map(({ key }) => key), ...kept)
  forgetFiles().catch((error) => console.error('files', error))
}

/** Whether an application of the sale under way may be with the insurer, though nobody has said so. */
const isUnanswered = () =>
  sale.unansweredForm.read() !== '' || Object.values(sale.sent.read() ?? {}).some((sent) => sent?.state === 'asked')

const unanswered = '上次的投保单没有收到提交结果，可能已经提交。请到全部投保单列表查看，没有时再重新提交。'

export function beginSession(token: string, agent: Agent) {
  // The last run may have ended in the middle of a sale.
  const isSameAgent = userInfo().agentCode === agent.agentCode
  if (isSameAgent && isUnanswered()) tell(unanswered, '提示', lastingQuestions)
  forgetAllBut(...lasting, ...(isSameAgent ? own : []))
  session.token = token
  storage.set('token', token)
  storage.write('userInfo', agent)
}

/** The service has ended the sign-in: nothing of the agent stays on the phone. */
export async function endSession() {
  forgetAllBut()
  session.token = ''
  await credentials.remove()
  reLaunch(loginPage)
  toast('登录已失效，请重新登录', { duration: 3000 })
}

/** After a new password the sign-in page knows the user name and nothing else. */
export async function forgetPassword() {
  const { username, ch } = storage.read<LoginInfo>('loginInfo') ?? {}
  await credentials.remove()
  forgetAllBut()
  storage.write('loginInfo', { username, ch })
  session.token = ''
}

/** The agent signs out; the sign-in page stays filled in, but no customer stays on the phone. */
export function signOut() {
  forgetAllBut(...lasting)
  session.token = ''
  reLaunch(loginPage)
}
