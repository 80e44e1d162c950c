/*
 * The app without a screen: the real navigator, storage and requests, answered by the demo services in this
 * process. A test opens a page with the navigator, then runs the page's code as its view does:
 *
 *   const demo = startApp()
 *   await signIn(demo)
 *   navigateTo('/pages/login/forgetPWD')
 *   const { form, submit } = runPage(usePasswordChange)
 */
import { vi } from 'vitest'
import { watch } from 'vue'
import { networkTimeout } from '@/config'
import { reLaunch, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import type { Page } from '@/page'
import { loginPage } from '@/routes'
import { credentials } from '@/platform/credentials'
import { beginSession, session } from '@/session'
import { storage } from '@/storage'
import { createDemo, type Demo } from '../demo'
import { firstPassword } from '../demo/data'

/** The short messages since the app started, also those that are gone. */
export const notices: string[] = []
watch(
  () => prompts.toast,
  (text) => void (text && notices.push(text)),
  { flush: 'sync' },
)

/** A fresh phone at the sign-in page, and fresh services. `vi.mocked(fetch)` knows what was requested. */
export function startApp() {
  const demo = createDemo()
  vi.stubGlobal(
    'fetch',
    vi.fn((address: string, init?: RequestInit) => demo.fetch(new Request(address, init))),
  )
  keepPasswordInMemory()
  storage.clear()
  session.token = ''
  prompts.toast = ''
  notices.length = 0
  reLaunch(loginPage)
  return demo
}

/** Stands in for the phone's credential store. */
function keepPasswordInMemory() {
  let saved = ''
  credentials.read = async () => saved
  credentials.write = async (password) => void (saved = password)
  credentials.remove = async () => void (saved = '')
}

/** Leaves the phone as a sign-in of the first sample agent does. */
export async function signIn({ agents: [agent], tokens }: Demo) {
  storage.write('loginInfo', { username: agent.agentCode, ch: 'car' })
  await credentials.write(firstPassword)
  tokens.set('a token', agent)
  beginSession('a token', agent)
}

/** Begins the life of the page on top, and gives what its view would draw. */
export function runPage<Unit>(use: (page: Page) => Unit) {
  const page = topPage.value!
  const unit = use(page)
  page.begin()
  page.ready()
  return unit
}

/**
 * Once nothing is under way any more: no request, no code that is being fetched, nothing that follows from either. What
 * follows from a reply takes a few turns, on a busy machine as on another.
 */
export async function settled() {
  const { calls, results } = vi.mocked(fetch).mock
  for (let seen = 0, turns = 0; turns < 5; turns++) {
    await Promise.allSettled(results.map(({ value }) => value))
    await vi.dynamicImportSettled()
    if (calls.length > seen) turns = 0
    seen = calls.length
  }
}

/** Nobody grows older: prices and offers go by ages. */
export const stopAging = () => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 0, 1, 12) })

const wait = setTimeout

/** Agents are away, and notices stand, a fiftieth of the time. Services keep theirs: the machine may be busy. */
export const hurry = () =>
  vi.stubGlobal('setTimeout', (run: (...values: unknown[]) => void, milliseconds = 0, ...values: unknown[]) =>
    wait(run, milliseconds < networkTimeout.price ? milliseconds / 50 : milliseconds, ...values),
  )

/** What was sent as JSON to the services whose path ends so. */
export const sentTo = (path: string) =>
  vi
    .mocked(fetch)
    .mock.calls.filter(([address]) => String(address).endsWith(path))
    .map(([, init]) => JSON.parse(String(init!.body)))
