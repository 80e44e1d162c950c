import { beforeEach, describe, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { press } from '@/components/orders/steps'
import { useOrderTools } from '@/components/orders/tools'
import type { ShownOrders } from '@/components/orders/useOrderList'
import { todayText } from '@/domain/date'
import { buttonsFor, nextStep } from '@/domain/orders/buttons'
import type { Order } from '@/domain/orders/order'
import { informationOf, stateOf } from '@/domain/orders/states'
import { sale, webUrl } from '@/handover'
import { buttonsOf, insurerOrders } from '@/insurers/orders'
import { navigateBack, navigateTo, offeredAnywhere, topPage } from '@/navigator'
import { pageKey } from '@/page'
import { prompts } from '@/prompts'
import { useInsurersOrders } from '@/pages/mine/myOrders'
import { useAllOrders } from '@/pages/mine/myOrdersNew'
import MyOrdersNew from '@/pages/mine/myOrdersNew.vue'
import { storage } from '@/storage'
import type { Demo } from '../demo'
import { move } from '../demo/sale/application/report'
import { hurry, runPage, signIn, startApp } from './app'

const { openDialog, openBrowser, send } = vi.hoisted(() => ({
  openDialog: vi.fn(),
  openBrowser: vi.fn(),
  send: vi.fn(),
}))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/platform/systemBrowser', () => ({ openBrowser }))
vi.mock('@/platform/share', () => ({ prepareCard: async (card: object) => () => send(card) }))

let demo: Demo
beforeEach(async () => {
  hurry()
  openDialog.mockReset().mockResolvedValue(true)
  openBrowser.mockReset().mockResolvedValue(true)
  send.mockReset()
  demo = startApp()
  await signIn(demo)
})

const allOrders = '/pages/mine/myOrdersNew'

async function open() {
  navigateTo(allOrders)
  const { list } = runPage(useAllOrders)
  await vi.waitFor(() => expect(list.orders.state).toBe('ready'))
  return list
}

/** What the order offers, with its next step in brackets. */
function texts(own: Partial<Order>, today = todayText()) {
  const order = { id: '1', ledgerType: 2, ...own }
  const buttons = buttonsFor(order, buttonsOf(order), today)
  const next = nextStep(buttons)
  return buttons.map((button) => (button === next ? `[${button[0]}]` : button[0])).join(' ')
}

/** What was asked of services whose path ends so: the form or query of each request. */
const asked = (path: string) =>
  vi
    .mocked(fetch)
    .mock.calls.map(([address, init]) => ({ url: new URL(String(address)), body: init?.body }))
    .filter(({ url }) => url.pathname.endsWith(path))
    .map(({ url, body }) => Object.fromEntries(new URLSearchParams(body ? String(body) : url.search)))

test.each<[Partial<Order>, state: string, information: string]>([
  [{ insuredStatus: -1, channelStatus: '8' }, '失效', '其他'],
  [{ insuredStatus: '', channelStatus: '8091-3' }, '核保失败', '暂无'],
  [{ insCode: 8091, insuredStatus: 1, channelStatus: '8091-3' }, '核保成功', '双录待录制'],
  [{ insCode: '8001', insuredStatus: 5, channelStatus: 19, policyType: 1 }, '已生效', '已签名，已上传影像，待支付'],
  [{ insCode: '8004', insuredStatus: 1, channelStatus: 10, remark: '补件' }, '核保成功', '暂无;补件'],
  [{ insCode: '8054', insuredStatus: 5, channelStatus: 5, policyType: '1' }, '生效', '收费成功'],
  [{ insCode: '8021', insuredStatus: 5, channelStatus: 5, policyType: '1' }, '已生效', '已生效'],
  [{ insCode: '8021', insuredStatus: 101, channelStatus: 2, remark: '体检' }, '人核中', '人工核保中;体检'],
  [{ insCode: '8021', insuredStatus: 1, channelStatus: 2, remark: '体检' }, '核保成功', '人工核保中'],
])('the states of %j are told as %s, %s', (codes, state, information) => {
  const order = { id: '1', ...codes }
  const wording = insurerOrders(order.insCode)
  expect([stateOf(order, wording), informationOf(order, wording)]).toEqual([state, information])
})

test.each<[Partial<Order>, string]>([
  [{ insCode: '8069', insuredStatus: 5 }, ''],
  [{ insCode: '804703', ledgerType: 1, insuredStatus: 8, channelStatus: 99 }, '查看 [支付]'],
  [{ insCode: '8021', ledgerType: '', insuredStatus: 1, channelStatus: 99 }, '查看 [支付]'],
  [{ insCode: 8045, insuredStatus: 0, channelStatus: 3 }, '删除 删除 [编辑]'],
  [{ insCode: 8045, insuredStatus: 0, channelStatus: 5 }, '删除 [编辑]'],
  [{ insCode: 8021, insuredStatus: 0, channelStatus: 99 }, '删除 编辑 [去支付]'],
  [{ insCode: 8021, insuredStatus: '6', channelStatus: 3, serialno: 7 }, '查看 撤件'],
  [{ insCode: 8021, insuredStatus: 1, channelStatus: 17 }, '查看 撤单 分享 [再次上传影像]'],
  [{ insCode: 8021, insuredStatus: 1, channelStatus: 18 }, '查看 撤单 再次上传影像 [分享]'],
  [{ insCode: 8021, insuredStatus: 101, channelStatus: 19 }, '查看 撤件'],
  [{ insCode: 8091, insuredStatus: 127 }, '查看 [影像上传]'],
  [{ insCode: 8004, insuredStatus: 101, channelStatus: 2 }, '查看'],
  [{ insCode: 8018, insuredStatus: 100, channelStatus: 4, makeDate: '2027-01-05 09:00:00' }, '查看 撤单 [再次划款]'],
  [{ insCode: 8018, insuredStatus: 100, channelStatus: 4, makeDate: '2027-01-04 23:59:00' }, '查看 撤单'],
])('an order with %j offers: %s', (order, offered) => expect(texts(order, '2027-01-05')).toBe(offered))

test('every button of every order leads on', async () => {
  const { orders } = await open()
  while (orders.rows.length < demo.applications.length / 2) await orders.next()
  const applications = structuredClone(demo.applications)
  const tried = new Set<string>()
  const idle: string[] = []
  for (const order of orders.rows) {
    for (const button of buttonsFor(order, buttonsOf(order), todayText())) {
      const name = [order.insCode, order.ledgerType, button[0]].join(' ')
      if (tried.has(name)) continue
      tried.add(name)
      navigateTo(allOrders)
      const page = topPage.value!
      const list = { reload: vi.fn(), clearFilter: vi.fn() }
      const tools = useOrderTools(page, list)
      prompts.toast = ''
      await press(button, order, tools)
      const leadsOn =
        topPage.value !== page ||
        tools.sheet.value ||
        list.reload.mock.calls.length ||
        send.mock.calls.length ||
        prompts.toast.startsWith('出单成功')
      if (!leadsOn) idle.push(`${name}: ${prompts.toast}`)
      send.mockClear()
      demo.applications = structuredClone(applications)
    }
  }
  expect(idle).toEqual([])
  expect(tried.size).toBeGreaterThan(110)
})

describe('the list', () => {
  test('goes on with the filter that it shows, and takes what was typed since when it is pulled down', async () => {
    const list = await open()
    const insurer = list.profile.filter!.choice!.options()[0]
    Object.assign(list.filter, { insCode: insurer.code, appntName: '' })
    list.applyFilter()
    await vi.waitFor(() => expect(list.summary.value).toBe(insurer.name))
    await vi.waitFor(() => expect(list.orders.outdated).toBe(false))
    expect(new Set(list.orders.rows.map(({ insCode }) => insCode))).toEqual(new Set([insurer.code]))

    list.showAll()
    await vi.waitFor(() => expect([list.orders.outdated, list.orders.state]).toEqual([false, 'ready']))
    list.filter.appntName = '张伟'
    await list.orders.next()
    topPage.value!.onPullDownRefresh.run()
    // Where the others don't come, no further page follows these rows.
    expect(list.orders.outdated).toBe(true)
    await list.orders.start()
    const sent = asked('/api/page/queryPage').slice(-3)
    expect(sent.map(({ page, insCode, appntName }) => [page, insCode, appntName])).toEqual([
      ['1', '', ''],
      ['2', '', ''],
      ['1', '', '张伟'],
    ])
  })

  test.each([
    ['?looks=1', { answers: {} }],
    ['', undefined],
  ])('opened with "%s" leaves %o of the answers to a health notice', (query, left) => {
    storage.write('informData', { answers: {} })
    navigateTo(allOrders + query)
    runPage(useAllOrders)
    expect(sale.informData.read()).toEqual(left)
  })

  test('without orders leads back to the sale under way', async () => {
    demo.applications = []
    navigateTo('/pages/product/infoSubmit')
    navigateTo(allOrders + '?looks=1')
    const place = document.createElement('div')
    const page = topPage.value!
    createApp(MyOrdersNew).provide(pageKey, page).mount(place)
    page.begin()
    page.ready()
    await vi.waitFor(() => expect(place.querySelector('.nothing button')).not.toBeNull())
    place.querySelector<HTMLElement>('.nothing button')!.click()
    expect(topPage.value!.route).toBe('/pages/product/infoSubmit')
  })

  test.each<[type: string, status: string, request: object, offersFilter: boolean]>([
    ['1', '1', { bigStatus: '1', insuredStatus: '', insuredCode: '', appntName: '' }, true],
    ['4', '0', { bigStatus: '0', insuredStatus: '', insuredCode: '', appntName: '' }, false],
    ['2', '0', { insuredStatus: '0' }, false],
    ['9', '1', { insureStatus: '1' }, false],
    ['13', '2', { bigStatus: '2' }, false],
    ['23', '1', {}, false],
  ])('of channel %s asks for tile %s in its own way', async (type, status, request, offersFilter) => {
    navigateTo(`/pages/mine/myOrders?status=${status}&titleName=全部保单&type=${type}`)
    const { orders, profile } = runPage(useInsurersOrders)
    await vi.waitFor(() => expect(orders.state).toBe('ready'))
    const path = profile.path
    expect(asked(path)).toEqual([{ page: '1', size: '10', ...request }])
    expect([Boolean(profile.filter), topPage.value!.bar.buttons.length > 0]).toEqual([offersFilter, offersFilter])
  })

  test.each<[type: string, row: object, shown: object, offered: string]>([
    ['3', { productName: '定期寿险', contNo: 'T1', appName: '张伟' }, { prodName: '定期寿险', state: '生效' }, '查看'],
    ['7', { insuredStatus: 6, channelStatus: '19' }, { state: '承保中' }, '查看 支付'],
    ['10', { insuredStatus: -1 }, { appntName: '', insuredName: '', state: '核保失败' }, '查看 删除'],
    ['11', { insuredStatus: 101, channelStatus: 2, ledgerType: 1 }, { state: '人核中' }, '查看 再次上传影像'],
    ['19', { productName: '医疗', insuredName: '李四' }, { insuredName: '李四', state: '已生效' }, '查看'],
    [
      '18',
      { insuredDetailsList: [{ insuredName: '甲' }, {}, { insuredName: '乙' }] },
      { insuredName: '甲、乙' },
      '查看',
    ],
    ['25', { insuredStatus: 5, channelStatus: 5, insuredTwomessage: 'https://a' }, { state: '生效' }, '查看'],
  ])('of channel %s shows %j', (type, row, shown, offered) => {
    navigateTo(`/pages/mine/myOrders?status=1&type=${type}`)
    const { profile } = runPage(useInsurersOrders)
    const order = profile.read!({ id: '1', ...row })
    const state = stateOf(order, insurerOrders(order.insCode), profile.states)
    expect({ ...order, state }).toMatchObject(shown)
    const buttons = buttonsFor(order, profile.buttonsOf(order), todayText())
    expect(buttons.map(([text]) => text).join(' ')).toBe(offered)
  })
})

describe('a step', () => {
  /** Presses a button of the first order that has it. */
  async function pressFirst(insurer: string, text: string) {
    const list = await open()
    list.filter.insCode = insurer
    list.applyFilter()
    await vi.waitFor(() => expect([list.summary.value, list.orders.outdated]).toEqual([expect.any(String), false]))
    const has = (order: Order) => buttonsFor(order, buttonsOf(order), todayText()).find((button) => button[0] === text)
    const order = list.orders.rows.find(has)!
    await list.act(order, has(order)!)
    return { list, order }
  }

  test('that deletes an order shows the list without it, also when its answer is lost', async () => {
    const { list, order } = await pressFirst('8021', '删除')
    await vi.waitFor(() => expect(list.orders.rows.some(({ id }) => id === order.id)).toBe(false))

    const answered = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementation(async (address, init) => {
      const reply = await answered(address, init)
      if (String(address).endsWith('/deleteInsured')) throw new TypeError('Failed to fetch')
      return reply
    })
    const lost = await pressFirst('8001', '删除')
    await vi.waitFor(() => expect(lost.list.orders.rows.some(({ id }) => id === lost.order.id)).toBe(false))
  })

  test('that opens a page shows the order as it is when the agent comes back, and a lost reply offers nothing', async () => {
    const { list, order } = await pressFirst('8021', '去支付')
    expect(topPage.value!.route).toBe('/pages/product/payBN')
    move(
      demo.applications.find(({ id }) => id === order.id)!,
      '5/5',
    )
    navigateBack()
    const state = () => list.orders.rows.find(({ id }) => id === order.id)?.insuredStatus
    await list.orders.comeBack()
    expect(state()).toBe('5')

    await list.act(
      order,
      buttonsOf(order).find(([text]) => text === '去支付')!,
    )
    demo.answer('/api/page/queryPage', 'refused')
    navigateBack()
    await list.orders.comeBack()
    expect([list.orders.blocked, list.orders.state]).toEqual([[0], 'failed'])
  })

  test('shows what became of it also in a list that was opened again meanwhile', async () => {
    const list = await open()
    const withdrawal = (order: Order) =>
      buttonsFor(order, buttonsOf(order), todayText()).find(([text]) => text === '撤单')
    const order = list.orders.rows.find(withdrawal)!
    demo.answer('/cancelInsured', 'slow', 1)
    const withdrawn = list.act(order, withdrawal(order)!)
    await vi.waitFor(() => expect(asked('/cancelInsured')).toHaveLength(1))
    navigateBack()
    const { orders } = await open()
    const shown = () => orders.rows.find(({ id }) => id === order.id)!
    expect(shown()).toEqual(order)
    await withdrawn
    await vi.waitFor(() => expect(withdrawal(shown())).toBeUndefined())
  })

  test('keeps the rows out of use also where some come that were asked for before', async () => {
    const { orders } = await open()
    offeredAnywhere<ShownOrders['reloadOrders']>('reloadOrders').forEach((reload) => reload(1500))
    await orders.next()
    demo.answer('/api/page/queryPage', 'lost')
    await vi.waitFor(() => expect([orders.outdated, orders.state]).toEqual([true, 'failed']))
  })

  test.each([
    ['the order', '8021', '查看', '/pages/mine/myOrderDetail'],
    ['its policy', '8004', '电子保单', '/pages/product/webTo'],
  ])(
    'that only shows %s leaves the list usable for who comes back without a network',
    async (_, insurer, name, page) => {
      const { list } = await pressFirst(insurer, name)
      expect(topPage.value!.route).toBe(page)
      demo.answer('/api/page/queryPage', 'lost')
      navigateBack()
      await list.orders.comeBack()
      expect([list.orders.blocked, list.orders.state]).toEqual([[], 'ready'])
    },
  )

  test('that is declined or refused leaves everything as it is', async () => {
    openDialog.mockResolvedValueOnce(false)
    const { order } = await pressFirst('8021', '删除')
    expect([prompts.toast, asked('/deleteInsured')]).toEqual(['已取消', []])
    const about = `${order.prodName}\n${order.appntName}`
    expect(openDialog).toHaveBeenLastCalledWith({ title: '提示', text: '是否删除当前投保单', about })
    demo.answer('/api/insured/receipt', 'refused')
    await pressFirst('8018', '回执')
    expect([prompts.toast, topPage.value!.route]).toEqual(['服务拒绝了这次请求', allOrders])
    expect(demo.applications.some(({ id }) => id === order.id)).toBe(true)
  })

  test('that the service accepts and doesn’t do is no success', async () => {
    const services = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementation(async (address, init) =>
      String(address).endsWith('/paUnderWriting')
        ? Response.json({ code: 200, data: { type: '1' } })
        : services(address, init),
    )
    await pressFirst('8064', '承保')
    expect(prompts.toast).toBe('承保失败')
  })

  test('into the form needs the fields that were saved', async () => {
    const services = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementation(async (address, init) => {
      const reply = await services(address, init)
      if (!String(address).endsWith('/insuredInfo')) return reply
      const { code, data } = await reply.json()
      return Response.json({ code, data: { ...data, apiInsuredItemList: null } })
    })
    await pressFirst('8021', '编辑')
    expect([topPage.value!.route, prompts.toast]).toEqual([allOrders, '投保信息提交失败'])
  })

  test('into the form forgets the customer before, and goes on though the underwriters refuse', async () => {
    sale.appntMobile.write('13800138000')
    demo.answer('/peopleDeleteInsured', 'refused')
    const { order } = await pressFirst('8091', '重新修改')
    expect([topPage.value!.route, topPage.value!.query]).toEqual(['/pages/product/insureInfo', { pageType: '1' }])
    expect([sale.insuredInfo.read()!.id, sale.appntMobile.read()]).toEqual([order.id, ''])
    expect(sale.productInfo1.read()).toMatchObject({ insOrganCodeId: '8091', mainRisk: expect.any(Object) })
    // Nobody else takes the place of what they keep.
    expect(Object.values(sale.sent.read()!)).toMatchObject([{ id: order.id, state: 'taken' }])

    vi.mocked(fetch).mockClear()
    demo.answer('/insuredInfo', '500')
    await pressFirst('8021', '编辑')
    expect(topPage.value!.route).toBe(allOrders)
    expect(sale.insuredInfo.read()!.id).toBe(order.id)
  })

  test('to the documents remembers only what its own sale has found out', async () => {
    sale.xintaiSelfFlag.write('N')
    const { order } = await pressFirst('8004', '再次上传影像')
    expect([topPage.value!.query.insuredId, sale.xintaiSelfFlag.read()]).toEqual([order.id, ''])
    sale.xintaiSelfFlag.write('N')
    // The services send one id now as a text, now as a number.
    sale.sent.write({ persons: { id: Number(order.id) as unknown as string, state: 'taken' } })
    await pressFirst('8004', '再次上传影像')
    expect(sale.xintaiSelfFlag.read()).toBe('N')
  })

  test('to a page of the insurer opens it inside the app, for the agent', async () => {
    await pressFirst('8004', '撤件')
    expect([topPage.value!.route, webUrl.read()]).toEqual([
      '/pages/product/webToCJ',
      expect.stringMatching(/\?token=a token$/),
    ])
  })
})
