import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { systemFault } from '@/http'
import { openPages, reLaunch, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { homePage, loginPage } from '@/routes'
import { useLogin } from '@/pages/login/login'
import { credentials } from '@/platform/credentials'
import { storage } from '@/storage'
import { session } from '@/session'
import { updates } from '@/update'
import type { Demo } from '../demo'
import { firstPassword as password } from '../demo/data'
import { notices, runPage, settled, startApp } from './app'

let demo: Demo
const username = '80010268'
const remembered = { username, ch: 'car' }

beforeEach(() => {
  demo = startApp()
  updates.over = false
})
afterEach(settled)

const requests = (path: string) =>
  vi
    .mocked(fetch)
    .mock.calls.filter(([address]) => String(address).includes(path))
    .map(([, init]) => init!)

async function signInByHand(values = { username, password }) {
  const { form, submit } = runPage(useLogin)
  await settled()
  Object.assign(form, values)
  await submit()
}

describe('by hand', () => {
  test('opens the home tab and remembers the agent, the password only in the credential store', async () => {
    await signInByHand()
    expect(openPages.value.map(({ route }) => route)).toEqual([homePage])
    expect(session.token).toBe(storage.get('token'))
    expect([...demo.tokens.keys()]).toContain(session.token)
    expect(storage.read('userInfo')).toEqual(demo.agents[0])
    expect(storage.read('loginInfo')).toEqual(remembered)
    expect(await credentials.read()).toBe(password)
    await vi.waitFor(() => expect(storage.get('shieToken')).not.toBe(''))
    expect(JSON.stringify(localStorage)).not.toContain(password)
  })

  test.each([
    ['a short account', { username: '12345', password }, '账号应为6-10个字符', 0],
    ['a long account', { username: '12345678901', password }, '账号应为6-10个字符', 0],
    ['a short password', { username, password: '12345' }, '密码应为6-16个字符', 0],
    ['a long password', { username, password: '12345678901234567' }, '密码应为6-16个字符', 0],
    ['a wrong password', { username, password: '1234567890123456' }, '账号或密码错误', 1],
  ])('%s is refused', async (_, values, notice, sent) => {
    await signInByHand(values)
    expect(prompts.toast).toBe(notice)
    expect(requests('/AgentLogin/login')).toHaveLength(sent)
    expect([topPage.value!.route, storage.get('loginInfo')]).toEqual([loginPage, ''])
  })

  test('gives the form back after a refusal, also to who has looked at another app meanwhile', async () => {
    const { form, submit } = runPage(useLogin)
    await settled()
    Object.assign(form, { username, password: '1234567890123456' })
    const signingIn = submit()
    topPage.value!.hide()
    topPage.value!.show()
    expect(topPage.value!.overlay.shown).toBe(true)
    await signingIn
    expect([topPage.value!.overlay.shown, prompts.toast]).toEqual([false, '账号或密码错误'])
  })

  test('without the agent record the form is remembered, but nobody is signed in', async () => {
    demo.answer('/AppAgent/enterServer', 'refused')
    await signInByHand()
    expect([topPage.value!.route, storage.get('token')]).toEqual([loginPage, ''])
    expect(storage.read('loginInfo')).toEqual(remembered)
  })

  test.each(['/AgentLogin/login', '/AppAgent/enterServer'])(
    'a success of %s that holds nothing is told as a fault',
    async (path) => {
      const { fetch } = demo
      demo.fetch = async (request) => (request.url.includes(path) ? Response.json({ code: 200 }) : fetch(request))
      await signInByHand()
      expect(notices.at(-1)).toBe(systemFault)
      expect([topPage.value!.route, storage.get('token')]).toEqual([loginPage, ''])
    },
  )
})

describe('by itself', () => {
  test('happens when a token is left, which the requests carry until the fresh one is there', async () => {
    storage.set('token', 'of the last run')
    storage.write('loginInfo', remembered)
    await credentials.write(password)
    runPage(useLogin)
    await vi.waitFor(() => expect(topPage.value!.route).toBe(homePage))
    expect(requests('/enterServer')[0].headers).toMatchObject({ token: 'of the last run' })
    expect(storage.get('token')).not.toBe('of the last run')
  })

  test('does not happen without a token: the form is filled in and waits', async () => {
    storage.write('loginInfo', { ...remembered, password })
    const { form } = runPage(useLogin)
    await vi.waitFor(() => expect(form).toEqual({ username, password }))
    expect(requests('/AgentLogin/login')).toEqual([])
    // An early version kept the password here.
    expect(storage.read('loginInfo')).toEqual(remembered)
  })

  test('fails on a token without a form, and fills in no password that was left alone', async () => {
    storage.set('token', 'of the last run')
    await credentials.write(password)
    const { form } = runPage(useLogin)
    await vi.waitFor(() => expect(prompts.toast).toBe('账号应为6-10个字符'))
    expect(form.password).toBe('')
  })

  test('covers the form until it ends, however long it takes', async () => {
    vi.useFakeTimers()
    demo.answer('/AgentLogin/login', 'slow')
    storage.set('token', 'of the last run')
    storage.write('loginInfo', remembered)
    await credentials.write(password)
    runPage(useLogin)
    const { overlay } = topPage.value!
    await vi.advanceTimersByTimeAsync(1000)
    // A look at another app.
    topPage.value!.hide()
    topPage.value!.show()
    await vi.advanceTimersByTimeAsync(1900)
    expect([overlay.shown, topPage.value!.route]).toEqual([true, loginPage])
    await vi.advanceTimersByTimeAsync(200)
    expect(topPage.value!.route).toBe(homePage)
  })

  test.each([
    ['nothing answers', () => vi.mocked(fetch).mockRejectedValue(new TypeError('offline')), '网络连接失败，请检查网络'],
    ['the version service keeps silent', () => demo.answer('/queryVersion', 'silent'), '请求超时，请稍后再试'],
  ])('does not happen when %s: the page says so, filled in and free', async (_, spoil, reason) => {
    vi.useFakeTimers()
    spoil()
    storage.set('token', 'of the last run')
    storage.write('loginInfo', remembered)
    await credentials.write(password)
    const { form, fault } = runPage(useLogin)
    await vi.advanceTimersByTimeAsync(9000)
    expect(fault.value).toBe(reason)
    expect(form).toEqual({ username, password })
    expect([topPage.value!.overlay.shown, requests('/AgentLogin/login').length]).toEqual([false, 0])
    expect(storage.get('token')).toBe('of the last run')
  })
})

describe('an update', () => {
  const packages = () => requests('/download/').length

  beforeEach(() => {
    demo.release = { version: '7.1.0', kind: 'package' }
    vi.spyOn(console, 'error').mockImplementation(() => {})
  })

  test.each([
    ['waits while the agent fills in the form', { username }, 0],
    ['begins while the form is as it was', {}, 1],
  ])('%s', async (_, typed, downloads) => {
    demo.answer('/queryVersion', 'slow')
    vi.useFakeTimers()
    const { form } = runPage(useLogin)
    await vi.advanceTimersByTimeAsync(100)
    expect(topPage.value!.overlay.shown).toBe(false)
    Object.assign(form, typed)
    await vi.advanceTimersByTimeAsync(4000)
    expect(Math.min(1, packages())).toBe(downloads)
  })
})

test('a sign-in whose page was closed meanwhile begins no session', async () => {
  const { form, submit } = runPage(useLogin)
  await settled()
  Object.assign(form, { username, password })
  const signingIn = submit()
  reLaunch(loginPage)
  await signingIn
  expect([session.token, storage.get('loginInfo'), topPage.value!.route]).toEqual(['', '', loginPage])
})

describe('the settings of the car platform', () => {
  const keys = ['shieUrl', 'shieConfig', 'shieRiskConfig', 'shieDicList']
  const stale = () => keys.filter((key) => storage.get(key) === 'stale')

  beforeEach(() => keys.forEach((key) => storage.set(key, 'stale')))

  test('are loaded each time the page is shown', async () => {
    runPage(useLogin)
    await vi.waitFor(() => expect(stale()).toEqual([]))
  })

  test.each([
    ['/getPageUrl', 'empty', '没有维护H5页面，请联系管理员', ['shieUrl']],
    ['/insuranceSetting', 'refused', '未配置车险投保相关配置', []],
    ['/getRiskKindSetting', 'refused', '未配置车险险种', ['shieRiskConfig']],
    ['/commonDicList', 'refused', '未找到字典项', ['shieDicList']],
  ] as const)('%s without a setting is told', async (path, answer, notice, left) => {
    demo.answer(path, answer)
    runPage(useLogin)
    await vi.waitFor(() => expect(stale()).toEqual(left))
    await vi.waitFor(() => expect(prompts.toast).toBe(notice))
    if (path === '/insuranceSetting') expect(storage.get('shieConfig')).toBe('[]')
  })

  test.each(['500', 'http500'] as const)('stay as they were after a fault of the service (%s)', async (fault) => {
    demo.answer('/insuranceSetting', fault)
    runPage(useLogin)
    await settled()
    expect(stale()).toEqual(['shieConfig'])
  })
})

test('an automatic sign-in that is refused leaves the form filled in', async () => {
  storage.set('token', 'of the last run')
  storage.write('loginInfo', remembered)
  await credentials.write(password)
  for (const path of ['/AppAgent/enterServer', '/insuranceSetting']) demo.answer(path, '401')
  const { form } = runPage(useLogin)
  await settled()
  expect(notices).toContain('登录已失效，请重新登录')
  expect([form.username, form.password, topPage.value!.route]).toEqual([username, password, loginPage])
})
