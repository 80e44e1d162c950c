import { beforeEach, describe, expect, test, vi } from 'vitest'
import { openPages, topPage } from '@/navigator'
import { notices } from '@/notices'
import { homePage, loginPage } from '@/routes'
import { useLogin } from '@/pages/login/login'
import { credentials } from '@/platform/credentials'
import { storage } from '@/storage'
import { store } from '@/store'
import type { Demo } from '../demo'
import { firstPassword as password } from '../demo/data'
import { runPage, startApp } from './app'

let demo: Demo
const username = '80010268'
const remembered = { username, ch: 'car' }

beforeEach(() => {
  demo = startApp()
  store.onceNotUpDate = false
})

const requests = (path: string) =>
  vi
    .mocked(fetch)
    .mock.calls.filter(([address]) => String(address).includes(path))
    .map(([, init]) => init!)
const settled = () => vi.waitFor(() => expect(requests('/commonDicList')).toHaveLength(1))

async function signInByHand(values = { username, password }) {
  const { form, loginFun } = runPage(useLogin)
  await settled()
  Object.assign(form, values)
  await loginFun()
}

describe('by hand', () => {
  test('opens the home tab and remembers the agent, the password only in the credential store', async () => {
    await signInByHand()
    expect(openPages.value.map(({ route }) => route)).toEqual([homePage])
    expect(store.token).toBe(storage.get('token'))
    expect([...demo.tokens.keys()]).toContain(store.token)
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
    expect(notices.notice).toBe(notice)
    expect(requests('/AgentLogin/login')).toHaveLength(sent)
    expect([topPage.value!.route, storage.get('loginInfo')]).toEqual([loginPage, ''])
  })

  test('without the agent record the form is remembered, but nobody is signed in', async () => {
    demo.answer('/AppAgent/enterServer', 'refused')
    await signInByHand()
    expect([topPage.value!.route, storage.get('token')]).toEqual([loginPage, ''])
    expect(storage.read('loginInfo')).toEqual(remembered)
  })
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
    await vi.waitFor(() => expect(notices.notice).toBe('账号应为6-10个字符'))
    expect(form.password).toBe('')
  })

  test('does not happen while the version is unknown, and the form is free', async () => {
    vi.useFakeTimers()
    vi.spyOn(console, 'error').mockImplementation(() => {})
    demo.answer('/queryVersion', 'silent')
    storage.set('token', 'of the last run')
    storage.write('loginInfo', remembered)
    const { form } = runPage(useLogin)
    const { overlay } = topPage.value!
    await vi.advanceTimersByTimeAsync(9000)
    expect([overlay.oneloads, form.username, requests('/AgentLogin/login').length]).toEqual([false, '', 0])
    vi.useRealTimers()
  })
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
    ['/getPageUrl', '没有维护H5页面，请联系管理员', ['shieUrl']],
    ['/insuranceSetting', '未配置车险投保相关配置', []],
    ['/getRiskKindSetting', '未配置车险险种', ['shieRiskConfig']],
    ['/commonDicList', '未找到字典项', ['shieDicList']],
  ])('%s without a setting is told', async (path, notice, left) => {
    demo.answer(path, 'refused')
    runPage(useLogin)
    await vi.waitFor(() => expect(stale()).toEqual(left))
    await vi.waitFor(() => expect(notices.notice).toBe(notice))
    if (path === '/insuranceSetting') expect(storage.get('shieConfig')).toBe('[]')
  })
})

test('an ended sign-in leaves an empty form', async () => {
  storage.set('token', 'of the last run')
  storage.write('loginInfo', remembered)
  await credentials.write(password)
  demo.answer('/AppAgent/enterServer', '401')
  runPage(useLogin)
  const first = topPage.value
  await vi.waitFor(() => expect(topPage.value).not.toBe(first))
  expect(topPage.value!.route).toBe(loginPage)
  const { form } = runPage(useLogin)
  await vi.waitFor(() => expect(storage.get('shieDicList')).not.toBe(''))
  expect([form.username, form.password, storage.get('token'), await credentials.read()]).toEqual(['', '', '', ''])
})
