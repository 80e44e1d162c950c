import { beforeEach, describe, expect, test, vi } from 'vitest'
import { formBody, http, succeeded } from '@/http'
import { navigateTo, openPages, switchTab } from '@/navigator'
import { prompts } from '@/prompts'
import { storage } from '@/storage'
import { session } from '@/session'

vi.mock('@/platform/credentials', () => ({ credentials: { remove: vi.fn() } }))

const fault = '系统异常，请联系管理员。'
const fetch = vi.fn<typeof globalThis.fetch>()
const reply = (body: unknown, status = 200) =>
  fetch.mockImplementation(async () => new Response(typeof body === 'string' ? body : JSON.stringify(body), { status }))
const sent = () => {
  const [address, init] = fetch.mock.lastCall!
  return { address, body: init!.body, headers: init!.headers as Record<string, string> }
}

beforeEach(() => {
  vi.stubGlobal('fetch', fetch)
  storage.clear()
  session.token = ''
  switchTab('/pages/product/index')
})

describe('what is sent', () => {
  test.each([
    ['', '', ''],
    ['', 'stored', 'stored'],
    ['fresh', 'stored', 'fresh'],
  ])('store token "%s" and stored token "%s" send "%s"', async (current, stored, header) => {
    reply({ code: 200 })
    session.token = current
    storage.set('token', stored)
    await http.get('/a', {}, { header: { token: 'of the caller' } })
    expect(sent().headers.token).toBe(header)
  })

  test('parameters as a query, bodies as JSON or as a form', async () => {
    reply({ code: 200 })
    await http.get('/a?x=1', { name: '张&三', none: undefined })
    expect(sent().address).toBe('/a?x=1&name=%E5%BC%A0%26%E4%B8%89')
    await http.post('/a', { id: 7 })
    expect(sent()).toMatchObject({ body: '{"id":7}', headers: { 'Content-type': 'application/json' } })
    await http.post('/a', { id: 7, name: 'a b' }, formBody)
    expect(sent()).toMatchObject({ body: 'id=7&name=a+b', headers: formBody.header })
  })
})

describe('what the caller gets', () => {
  test.each([
    ['a success', { code: 200, data: 1 }, 200, { code: 200, data: 1 }, ''],
    ['a refusal', { code: 300, message: '已过期' }, 200, { code: 300, message: '已过期' }, ''],
    ['a server fault', { code: 500, message: 'NPE' }, 200, { code: 500, message: fault }, ''],
    ['"500" as a text', { code: '500', message: 'x' }, 200, { code: '500', message: 'x' }, ''],
    ['a failed status', { code: 200, data: 1 }, 500, { code: 200, data: 1 }, fault],
    ['401 as a status', { code: 401 }, 401, { code: 401 }, fault],
    ['a bare text', 'https://a.cn/', 200, 'https://a.cn/', ''],
    ['no body', '', 401, '', fault],
  ])('%s', async (_, body, status, data, errMsg) => {
    reply(body, status)
    expect(await http.get('/a')).toEqual({ data, state: status, errMsg })
  })

  test.each([401, '401'])('nothing after code %j, which signs the agent out everywhere', async (code) => {
    reply({ code })
    session.token = 't'
    storage.set('loginInfo', '{}')
    navigateTo('/pages/product/detail')
    expect(await http.get('/a')).toBeUndefined()
    expect([session.token, storage.get('loginInfo')]).toEqual(['', ''])
    expect(openPages.value.map(({ route }) => route)).toEqual(['/pages/login/login'])
  })

  test.each([
    { sent: '', now: 'fresh', gets: { data: { code: 401 } } },
    { sent: '', now: '', gets: { data: { code: 401 } } },
    { sent: 'old', now: 'fresh', gets: undefined },
  ])('code 401 to the token "$sent" leaves a sign-in with "$now" alone', async ({ sent, now, gets }) => {
    let answer!: (reply: Response) => void
    fetch.mockReturnValue(new Promise((resolve) => (answer = resolve)))
    session.token = sent
    const waiting = http.get('/a')
    session.token = now
    storage.set('loginInfo', '{}')
    answer(Response.json({ code: 401 }))
    const result = await waiting
    if (gets) expect(result).toMatchObject(gets)
    else expect(result).toBeUndefined()
    expect([session.token, storage.get('loginInfo')]).toEqual([now, '{}'])
    expect(openPages.value.map(({ route }) => route)).toEqual(['/pages/product/index'])
  })

  test('a failure when no reply comes, at the latest after three minutes', async () => {
    fetch.mockRejectedValue(new TypeError('offline'))
    await expect(http.get('/a')).rejects.toMatchObject({ errMsg: '网络连接失败，请检查网络' })

    vi.useFakeTimers()
    fetch.mockReturnValue(new Promise(() => {}))
    const waiting = expect(http.get('/a')).rejects.toMatchObject({ errMsg: '请求超时，请稍后再试' })
    await vi.advanceTimersByTimeAsync(180_000)
    await waiting
  })
})

test('succeeded() gives a success and shows why anything else is none', async () => {
  reply({ code: 200, data: 1 })
  expect(await succeeded(http.get('/a'))).toMatchObject({ data: 1 })
  reply({ code: 300, message: '已过期' })
  expect(await succeeded(http.get('/a'))).toBeUndefined()
  expect(prompts.toast).toBe('已过期')
  // A hotel's network answers with a page of its own.
  for (const status of [502, 200]) {
    prompts.toast = ''
    reply('<html>', status)
    await succeeded(http.get('/a'))
    expect(prompts.toast).toBe(fault)
  }
  fetch.mockRejectedValue(new TypeError('offline'))
  await succeeded(http.get('/a'), '登录失败')
  expect(prompts.toast).toBe('登录失败')
})

test('succeeded() says nothing to the next agent', async () => {
  session.token = 'first'
  prompts.toast = ''
  reply({ code: 300, message: '已过期' })
  const late = succeeded(http.get('/a'))
  session.token = 'next'
  expect([await late, prompts.toast]).toEqual([undefined, ''])
})
