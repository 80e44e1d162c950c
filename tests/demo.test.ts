import { createHash, verify } from 'node:crypto'
import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { routeProduct } from '@/components/catalogue/routeProduct'
import type { CatalogueProduct } from '@/domain/catalogue'
import { pages } from '@/pages'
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

  it('shows pages for customers by the share token, which outlives the sign-in and opens nothing else', async () => {
    const [{ agentName, shareToken }] = demo.agents
    for (const page of ['/app/index.html?channelToken=', '/customerH5/newIndex.html?token=', '/2.0/agentHome?token=']) {
      expect(await (await get(page + shareToken)).text()).toContain(agentName)
      expect(await (await get(page)).text()).not.toContain(agentName)
    }
    const customers = await get('/2.0/market/api/MarketCustomer/queryAll', shareToken)
    for (const reply of [customers, await get(`${enterServer}?token=${shareToken}`)]) {
      expect(await reply.json()).toMatchObject({ code: 401 })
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

describe('catalogue', () => {
  let token: string
  beforeEach(async () => {
    token = (await signIn()).data
  })

  async function find(filter: Record<string, string> = {}): Promise<{ list: CatalogueProduct[]; total: number }> {
    const query = { page: '1', size: '100', ...filter }
    return (await postForm('/2.0/prod/api/product/myProductList', query, token)).data
  }

  it('combines its filters and gives one page', async () => {
    const filters = { modeType: '1', insOrganCodeId: '8021', prodSort: '2', prodName: '重大疾病' }
    const { list, total } = await find(filters)
    const alone = await Promise.all(Object.entries(filters).map(([name, value]) => find({ [name]: value })))
    const inAll = alone[0].list.filter(({ id }) => alone.every(({ list }) => list.some((product) => product.id === id)))
    expect(list).toEqual(inAll)
    expect(Math.min(...alone.map(({ total }) => total))).toBeGreaterThan(total)

    expect(await find({ ...filters, page: '2', size: '3' })).toEqual({ list: list.slice(3, 6), total })
    expect(await find({ ...filters, prodSort: '1' })).toEqual({ list: [], total: 0 })
  })

  it('has a product for every way of selling', async () => {
    const ways = (await find()).list.map((product) => {
      const route = routeProduct(product, 'hosted', '80010268')
      const page = 'address' in route && (route.address === 'hosted' ? 'hosted' : 'own')
      return [product.insOrganCodeId, route.to, page, 'shareOnly' in route && route.shareOnly].filter(Boolean).join(' ')
    })
    const hosted = ['8045', '8049', '8064', '8065', '8069'].map((insurer) => `${insurer} web hosted`)
    const shared = ['8054 popup hosted true', '8066 popup hosted true', '8048 popup own true']
    const offered = ['8046 popup own', '804703 popup own', '8058 webInsure hosted']
    const own = ['8052 web own', '8064 web own']
    const detail = ['8001', '8004', '8005', '8018', '8021', '8043', '8064', '8069', '8091'].map(
      (insurer) => `${insurer} detail`,
    )
    expect(ways).toEqual(expect.arrayContaining([...hosted, ...shared, ...offered, ...own, ...detail]))
  })

  it('has the products that the app has pages for', async () => {
    const ids = (await find()).list.map(({ id }) => id)
    const needed = Object.keys(pages).flatMap((route) => route.match(/[0-9a-f]{32}/) ?? [])
    expect(new Set(ids).size).toBe(ids.length)
    expect(ids).toEqual(expect.arrayContaining(needed))
  })

  it('and the news lead only to what is there', async () => {
    const { list } = await find()
    const news = await Promise.all(
      ['1', '2'].map((contentType) => postForm('/2.0/market/api/news/queryAll', { contentType }, token)),
    )
    const items = news.flatMap(({ data }) => data.list)
    const opened = (type: string) =>
      items.filter(({ newsType, relateId }) => newsType === type && relateId).map(({ relateId }) => relateId)
    expect(list.map(({ id }) => id)).toEqual(expect.arrayContaining(opened('2')))

    const pictures = [
      ...list.flatMap((product) => [product.bannerThumbnailUrl, product.shareImageUrl]),
      ...items.map(({ imageUrl }) => imageUrl),
    ]
    const addresses = [
      ...pictures.flatMap((path) => (path ? `${origin}/2.0${path}` : [])),
      ...list.flatMap(({ prodLink }) => prodLink ?? []),
      ...opened('4'),
    ]
    const replies = await Promise.all(addresses.map((address) => demo.fetch(new Request(address))))
    expect(addresses.filter((_, index) => !replies[index].ok)).toEqual([])
  })
})

describe('the store', () => {
  it('begins with its orders in the same order, however long that takes', () => {
    const orders = () => createDemo().applications.map(({ agentCode, productId }) => agentCode + productId)
    const usual = orders()
    let now = Date.now()
    vi.spyOn(Date, 'now').mockImplementation(() => (now += 1000))
    expect(orders()).toEqual(usual)
  })

  it('shows a sold policy with the persons and the numbers of its order', async () => {
    const { data: token } = await signIn()
    const orders = await postForm('/2.0/prod/api/page/queryPage', { page: '1', size: '100' }, token)
    const [order] = orders.data.list.filter((row: { insuredContNo: string }) => row.insuredContNo)
    const application = demo.applications.find(({ id }) => id === order.id)!
    const wife = { insuredName: '李雪梅', insuredIdNo: 'G12345678', insuredSex: '女:2', insuredBirthday: '1991-05-20' }
    Object.assign(application.answers, wife, { relaToAppnt: '配偶:07', appntSex: '男:1' })
    const shown = async () =>
      (await postForm('/2.0/market/api/LifePolicyInfo/queryPolicyById', { id: order.id }, token)).data

    const hers = { insName: '李雪梅', insSex: '2', insBirthday: '1991-05-20 00:00:00', insRelation: '配偶' }
    expect(await shown()).toMatchObject({
      policyno: order.insuredContNo,
      proposalprtno: order.insuredCode,
      lifePolicyApplicants: [{ appName: order.appntName, appSex: '1' }],
      lifePolicyInsurants: [hers],
    })

    // A form that the product has of its own.
    const family = [
      { clientType: '0', name: '王强', idNo: '130102199003070018' },
      { clientType: '2', name: '李雪梅', idNo: '130102199105202249' },
      { clientType: '3', name: '王一一', idNo: '130102202101020011' },
    ]
    application.sent = { cvaliDate: '2027-01-01', apiZhonganClientList: family }
    const childs = { insName: '王一一', insSex: '1', insBirthday: '2021-01-02 00:00:00', insRelation: '子女' }
    expect((await shown()).lifePolicyInsurants).toMatchObject([hers, childs])
  })

  it('lasts when the services begin anew, until it is reset', async () => {
    const { data: token } = await signIn()
    await get('/demo/message?type=3')
    const { messages } = demo
    await get('/demo/answer?path=/commonDicList&with=refused')

    demo = createDemo(demo)
    expect(await (await get(`${enterServer}?token=${token}`)).json()).toMatchObject({ code: 200 })
    expect(await (await get('/2.0/carapp/shie/api/commonDicList')).json()).toMatchObject({ code: 400 })
    expect(demo.messages).toEqual(messages)

    await get('/demo/reset')
    expect(await (await get(`${enterServer}?token=${token}`)).json()).toMatchObject({ code: 401 })
    // The app remembers which message it has seen.
    const known = new Set(messages.map(({ id }) => id))
    expect(demo.messages.filter(({ id }) => known.has(id))).toEqual([])
  })

  it("shows an agent's customers to nobody else", async () => {
    const { data: token } = await signIn()
    const find = () => postForm('/2.0/prod/api/clientInfo/likeCarIdByClient', { clientCard: '' }, token)
    const { data: before } = await find()
    const [own, foreign] = demo.agents.map(({ agentCode }, index) => ({ ...before[0], id: `new ${index}`, agentCode }))
    demo.clients.push(own, foreign)
    expect((await find()).data).toEqual([...before, own])
  })
})

test('a message sent from the control page comes first, in its own type only', async () => {
  const { data: token } = await signIn()
  const messages = async (messageType = '') => {
    const reply = await get(
      `/2.0/market/api/MarketMessageCenter/queryAll?page=1&size=10&messageType=${messageType}`,
      token,
    )
    return (await reply.json()).data.list
  }
  const before = await messages()
  await get('/demo/message?type=3')
  const [newest, ...others] = await messages()
  expect(others).toEqual(before)
  expect((await messages('3'))[0]).toEqual(newest)
  expect(await messages('5')).not.toContainEqual(newest)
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
