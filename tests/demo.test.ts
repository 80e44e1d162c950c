import { createHash, verify } from 'node:crypto'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { createDemo, type Demo } from '../demo'

const origin = 'http://demo.test'
const login = '/2.0/uac/AgentLogin/login'
const enterServer = '/2.0/carapp/AppAgent/enterServer'
const exitServer = '/2.0/carapp/AppAgent/exitServer'

let demo: Demo
beforeEach(() => {
  demo = createDemo()
})

async function get(path: string, token = '') {
  return demo.fetch(new Request(origin + path, { headers: { token } }))
}

async function postForm(path: string, form: Record<string, string>, token = '') {
  const response = await demo.fetch(
    new Request(origin + path, { method: 'POST', headers: { token }, body: new URLSearchParams(form) }),
  )
  return response.json()
}

async function signIn(password = 'norvane1') {
  const body = JSON.stringify({ username: demo.agents[0].agentCode, password, ch: 'car' })
  const headers = { 'content-type': 'application/json' }
  const response = await demo.fetch(new Request(origin + login, { method: 'POST', headers, body }))
  return response.json()
}

describe('account', () => {
  it('gives the agent record for a token until the agent signs out', async () => {
    const { data: token } = await signIn()
    const entered = await (await get(`${enterServer}?token=${token}`)).json()
    expect(entered).toMatchObject({ code: 200, data: demo.agents[0] })

    expect(await (await get(exitServer, token)).json()).toMatchObject({ code: 200 })
    for (const ended of [await get(`${enterServer}?token=${token}`), await get(exitServer, token)]) {
      expect(ended.status).toBe(200)
      expect(await ended.json()).toMatchObject({ code: 401 })
    }
  })

  it('requires a changed password from then on', async () => {
    const { agentCode } = demo.agents[0]
    const { data: token } = await signIn()
    const change = (oldPwd: string) =>
      postForm('/2.0/uac/AgentLogin/modifyPwd', { agentCode, oldPwd, newPwd: 'changed1' }, token)

    expect(await change('mistaken')).toMatchObject({ code: 400, message: '旧密码错误' })
    expect(await signIn()).toMatchObject({ code: 200 })

    expect(await change('norvane1')).toMatchObject({ code: 200 })
    expect(await signIn()).toMatchObject({ code: 400, message: '账号或密码错误' })
    expect(await signIn('changed1')).toMatchObject({ code: 200 })
  })

  it('resets the password once for the code sent to that phone', async () => {
    vi.spyOn(console, 'info').mockImplementation(() => {})
    const [phone, otherPhone] = demo.agents.map(({ agentPhone }) => agentPhone)
    const requestCode = (phone: string) => postForm('/2.0/uac/AgentLogin/getPhoneCode', { phone })
    const reset = (phone: string, newPwd: string) =>
      postForm('/2.0/uac/AgentLogin/getPhoneUpdatePwd', { phone, vcode, newPwd })

    expect(await requestCode('13000000000')).toMatchObject({ code: 400 })
    expect(await requestCode(phone)).toMatchObject({ code: 200 })
    const vcode = demo.codes.get(phone)!

    expect(await reset(otherPhone, 'stolen12')).toMatchObject({ code: 400 })
    expect(await reset(phone, 'changed1')).toMatchObject({ code: 200 })
    expect(await reset(phone, 'changed2')).toMatchObject({ code: 400 })
    expect(await signIn('changed1')).toMatchObject({ code: 200 })
  })

  it('refuses a body of the wrong type', async () => {
    const body = new URLSearchParams({ username: demo.agents[0].agentCode, password: 'norvane1' })
    expect((await demo.fetch(new Request(origin + login, { method: 'POST', body }))).status).toBe(415)
  })
})

describe('version', () => {
  const query = async () => (await (await get('/2.0/carapp/version/queryVersion?version=7.0.0')).json()).data

  it('offers nothing new until a release is announced', async () => {
    expect(await query()).toMatchObject({ version: '7.0.0', wgtUrl: '' })
    demo.release = { version: '7.1.0', kind: 'forced' }
    expect(await query()).toMatchObject({ version: '7.1.0', wgtUrl: '', force: true })
  })

  it('serves a resource package whose signature fits its own key only', async () => {
    demo.release = { version: '7.0.1', kind: 'package' }
    const { wgtUrl } = await query()
    const file = Buffer.from(await (await demo.fetch(new Request(wgtUrl))).arrayBuffer())
    const signature = await (await demo.fetch(new Request(wgtUrl + '.sig'))).text()

    const fits = ({ updateKey }: Demo) =>
      verify(
        'sha256',
        createHash('sha256').update(file).digest(),
        { key: Buffer.from(updateKey, 'base64'), format: 'der', type: 'spki', dsaEncoding: 'ieee-p1363' },
        Buffer.from(signature, 'base64'),
      )
    expect(fits(demo)).toBe(true)
    expect(fits(createDemo())).toBe(false)
  })
})

describe('misbehaviour', () => {
  it.each([
    ['401', 200, { code: 401 }],
    ['500', 200, { code: 500 }],
    ['refused', 200, { code: 400 }],
    ['http500', 500, undefined],
  ] as const)('answers %s as often as asked, then as usual', async (kind, status, envelope) => {
    demo.answer('/commonDicList', kind, 1)
    const response = await get('/2.0/carapp/shie/api/commonDicList')
    expect(response.status).toBe(status)
    if (envelope) expect(await response.json()).toMatchObject(envelope)

    expect(await (await get('/2.0/carapp/shie/api/commonDicList')).json()).toMatchObject({ code: 200 })
  })

  it('stays silent until the client gives up', async () => {
    demo.answer('/commonDicList', 'silent')
    const client = new AbortController()
    const settled = vi.fn()
    const request = new Request(origin + '/2.0/carapp/shie/api/commonDicList', { signal: client.signal })
    const answer = demo.fetch(request).finally(settled)

    await new Promise((resolve) => setTimeout(resolve, 50))
    expect(settled).not.toHaveBeenCalled()
    client.abort()
    await expect(answer).rejects.toThrow('aborted')
  })

  it('holds for every request of a service with a name in its path', async () => {
    demo.answer('/download/:file', 'http500')
    expect((await get('/2.0/carapp/version/download/tellivo-7.0.1.zip')).status).toBe(500)
  })

  it('is set and reset by plain addresses', async () => {
    await get('/demo/answer?path=/AgentLogin/login&with=refused')
    expect(await signIn()).toMatchObject({ code: 400 })
    await get('/demo/reset')
    expect(await signIn()).toMatchObject({ code: 200 })
  })
})
