import { beforeEach, describe, expect, test, vi } from 'vitest'
import { notes } from '@/handover'
import { systemFault } from '@/http'
import { navigateTo, pressBack, switchTab, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { usePayByCard } from '@/pages/product/payByCard'
import { beginSession, signOut } from '@/session'
import { storage } from '@/storage'
import type { Demo } from '../demo'
import type { Application } from '../demo/sale/application/saved'
import { cardPaymentPage } from '../demo/sale/cardPayments'
import { runPage, signIn, startApp } from './app'
import { submittedTo } from './submitted'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

const ordersTab = '/pages/mine/index'
const home = '/pages/product/index'

let demo: Demo
beforeEach(async () => {
  openDialog.mockReset().mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
})

const told = () => openDialog.mock.calls.map(([{ text }]) => text as string)
const route = () => topPage.value!.route

/** What was sent to a path: its query or its body. */
function sentTo(path: string) {
  const calls = vi.mocked(fetch).mock.calls as [string, RequestInit][]
  return calls
    .filter(([address]) => new URL(address).pathname.endsWith(path))
    .map(([address, { body, headers }]) => {
      const isJson = (headers as Record<string, string>)['Content-type'] === 'application/json'
      return isJson
        ? JSON.parse(String(body))
        : Object.fromEntries(new URLSearchParams(String(body ?? address.split('?')[1])))
    })
}

async function open(application: Application) {
  navigateTo(cardPaymentPage(application)!)
  const page = runPage(usePayByCard)
  await vi.waitFor(() =>
    expect(page.form.value || page.failed.value || route() !== topPageOf(application)).toBeTruthy(),
  )
  return page
}
const topPageOf = (application: Application) => cardPaymentPage(application)!.split('?')[0]

type PayPage = Awaited<ReturnType<typeof open>>

/** As the customer does who has got a code. */
async function authorize({ authorization }: PayPage) {
  const { state, code } = authorization
  await vi.waitFor(() => expect(state.shown).toBe(true))
  if (!code.sent.value) await code.get()
  await vi.waitFor(() => expect(code.sent.value).toBe(true))
  Object.assign(state, { typed: [...demo.codes.values()].at(-1), agreed: true })
  await authorization.confirm()
  expect(state.shown).toBe(false)
}

/** Brings the page to where the next tap on its button takes the money. */
async function prepare(insurer: string, answers?: Record<string, string>) {
  const application = submittedTo(demo, insurer, answers)
  if (insurer === '804703') application.debit = { allowed: true }
  const page = await open(application)
  page.agreed.value = true
  if (insurer === '8091') await page.pay()
  if (['8021', '8001', '8091'].includes(insurer)) await authorize(page)
  return { application, page }
}

/** Each insurer with the request that takes the money. */
const debits = [
  ['8021', '/BaiNian/payPolicy'],
  ['8001', '/FuDe/payInsured'],
  ['8004', '/xinTai/payAgain'],
  ['8005', '/ChangCheng/payAgain'],
  ['8043', '/zhonghua/payMoney'],
  ['8091', '/lian/onlinePayment'],
  ['804703', '/api/insured/AXpayBank'],
]

describe.each(debits)('insurer %s', (insurer, path) => {
  test('tells the premium and takes it once for a double tap, and the sale ends', async () => {
    const { application, page } = await prepare(insurer)
    expect(Number(page.form.value?.amount)).toBeGreaterThan(0)
    await Promise.all([page.pay(), page.pay()])
    expect(application).toMatchObject({ state: 'effective', debit: { times: 1 } })
    expect(route()).toBe(ordersTab)
  })

  test('after a lost reply the agent is sent to look, and has to confirm another debit', async () => {
    const { application, page } = await prepare(insurer)
    demo.answer(path, 'lost', 1)
    await page.pay()
    expect(told().at(-1)).toContain('保费可能已经扣除')
    expect(route()).toBe(ordersTab)

    const reopened = await open(application)
    reopened.agreed.value = true
    openDialog.mockResolvedValue(false)
    await reopened.pay()
    // Some insurers issue the policy when they are asked, and so tell that they have the premium.
    const issues = ['8043', '804703'].includes(insurer)
    expect(told().at(-1)).toMatch(issues ? /承保成功|签单完成/ : /已提交过支付/)
    expect(application.debit?.times).toBe(1)
  })

  test('a refused debit can be tried again, unless the insurer ends the payment', async () => {
    const { application, page } = await prepare(insurer)
    demo.answer(path, 'refused', 1)
    await page.pay()
    const ends = ['8021', '8091'].includes(insurer)
    expect(route()).toBe(ends ? ordersTab : topPageOf(application))
    if (!ends) await page.pay()
    expect(application.debit?.times ?? 0).toBe(ends ? 0 : 1)
  })
})

describe.each([
  ['8043', '/zhonghua/payMoney', '/zhonghua/sendConfirm'],
  ['804703', '/api/insured/AXpayBank', '/api/insured/signPolicy'],
])('insurer %s, once the premium is taken', (insurer, debit, issue) => {
  test('is asked for the policy only, also by a page that is opened later', async () => {
    const { application, page } = await prepare(insurer)
    demo.answer(issue, 'refused', 2)
    await page.pay()
    expect([application.state, page.isPaid.value]).toEqual(['paid', true])
    await page.pay()
    signOut()
    await signIn(demo)

    const reopened = await open(application)
    expect(reopened.isPaid.value).toBe(true)
    demo.answer(issue, 'lost', 1)
    await reopened.pay()
    await reopened.pay()
    expect(application).toMatchObject({ state: 'effective', debit: { times: 1 } })
    expect([sentTo(debit).length, sentTo(issue).length]).toEqual([1, 4])
  })

  test.each([
    ['保费尚未支付', undefined],
    ['没有收到承保结果', { code: 200, data: null }],
  ])('is asked first after a lost reply, and when nothing was taken says “%s”', async (text, reply) => {
    const { application, page } = await prepare(insurer)
    demo.answer(debit, 'http500', 1)
    await page.pay()
    const reopened = await open(application)
    if (reply) vi.mocked(fetch).mockResolvedValueOnce(Response.json(reply))
    await reopened.pay()
    expect([told().at(-1), application.debit?.times]).toEqual([text, undefined])
    await reopened.pay()
    expect(told()).toContainEqual(expect.stringContaining('已提交过支付'))
    expect(application).toMatchObject({ state: 'effective', debit: { times: 1 } })
  })

  test('may have given it back if it still issues no policy: the agent can pay anew', async () => {
    const { application, page } = await prepare(insurer)
    demo.answer(issue, 'refused', 2)
    await page.pay()
    const reopened = await open(application)
    await reopened.pay()
    expect(reopened.isPaid.value).toBe(false)
    openDialog.mockResolvedValueOnce(false)
    await reopened.pay()
    expect(told().at(-1)).toContain('已提交过支付')
    expect(application.debit?.times).toBe(1)
    await reopened.pay()
    expect(application).toMatchObject({ state: 'effective', debit: { times: 2 } })
  })
})

test('a refusal is told, also one without a reason', async () => {
  const { page } = await prepare('8004')
  vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 400 }))
  prompts.toast = ''
  await page.pay()
  expect(prompts.toast).toBe(systemFault)
})

test.each([
  ['8001', '/FuDe/payInsured', null, '保费可能已经扣除'],
  ['8001', '/FuDe/payInsured', { type: '1', message: '转人工核保' }, '转人工核保'],
  ['8043', '/zhonghua/payMoney', { type: null }, '保费可能已经扣除'],
  ['8043', '/zhonghua/payMoney', { type: 2, message: '扣款处理中' }, '扣款处理中'],
  ['804703', '/api/insured/AXpayBank', {}, '保费可能已经扣除'],
])('%s: %s may have taken the premium if it answers %j', async (insurer, path, data, text) => {
  const { application, page } = await prepare(insurer)
  const answer = vi.mocked(fetch).getMockImplementation()!
  vi.mocked(fetch).mockImplementation(async (address, init) =>
    String(address).endsWith(path) ? Response.json({ code: 200, message: '成功', data }) : answer(address, init),
  )
  await page.pay()
  expect(told().at(-1)).toContain(text)
  expect([route(), notes.debits.of(application.id)]).toEqual([ordersTab, 'unclear'])
})

test('while a debit that the agent has left is under way no other one is sent; once it is refused, one can be', async () => {
  const { application, page } = await prepare('8004')
  let answer!: (reply: Response) => void
  vi.mocked(fetch).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  const paying = page.pay()
  pressBack()
  await vi.waitFor(() => expect(route()).not.toBe(topPageOf(application)))

  const reopened = await open(application)
  await reopened.pay()
  expect([prompts.toast, sentTo('/xinTai/payAgain').length]).toEqual(['上次支付还没有结果，请稍后再试', 1])
  answer(Response.json({ code: 400, message: '余额不足' }))
  await paying
  await reopened.pay()
  expect(told()).not.toContainEqual(expect.stringContaining('已提交过支付'))
  expect(application.debit?.times).toBe(1)
})

test('what became of a debit is kept, but not told to whoever has signed in since', async () => {
  const { application, page } = await prepare('8004')
  let answer!: (reply: Response) => void
  vi.mocked(fetch).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  const paying = page.pay()
  await vi.waitFor(() => expect(sentTo('/xinTai/payAgain')).toHaveLength(1))
  signOut()
  demo.tokens.set('another token', demo.agents[1])
  beginSession('another token', demo.agents[1])
  prompts.toast = ''
  answer(Response.json({ code: 200 }))
  await paying
  expect([prompts.toast, notes.debits.of(application.id)]).toEqual(['', 'taken'])
})

test('what earlier versions of the app kept as unclear is asked about', async () => {
  const { application, page } = await prepare('8005')
  storage.write('openDebits', [application.id])
  openDialog.mockResolvedValue(false)
  await page.pay()
  expect(told()).toEqual([expect.stringContaining('已提交过支付')])
})

test('what another tab of the browser has asked for is asked about', async () => {
  const { application, page } = await prepare('8005')
  storage.follow(notes.debits.key)
  const newValue = JSON.stringify({ [application.id]: 'unclear' })
  window.dispatchEvent(new StorageEvent('storage', { key: 'CapacitorStorage.openDebits', newValue }))
  openDialog.mockResolvedValue(false)
  await page.pay()
  expect(told()).toEqual([expect.stringContaining('已提交过支付')])
})

describe('nothing is taken', () => {
  test.each([
    ['8021', '/BaiNian/queryBankInfo'],
    ['8001', '/FuDe/getPayToken'],
    ['8043', '/api/insured/insuredInfo'],
    ['8091', '/lian/getPayInfo'],
  ])('%s: before it is known what is to be paid, which can be asked again', async (insurer, path) => {
    demo.answer(path, 'lost', 1)
    const page = await open(submittedTo(demo, insurer))
    expect([page.failed.value, page.form.value]).toEqual([true, undefined])
    await page.load()
    expect(page.form.value?.amount).toBe('1280.50')
  })

  test.each(['8021', '8001'])('%s: from a card that is not signed', async (insurer) => {
    const application = submittedTo(demo, insurer)
    const { authorization, agreed, pay } = await open(application)
    agreed.value = true
    authorization.state.shown = false
    await pay()
    expect(authorization.state.shown).toBe(true)
    expect(application.debit).toBeUndefined()
  })

  test.each([
    ['8021', 0],
    ['8001', null],
    ['8005', '0'],
    ['8043', undefined],
    ['8091', null],
  ])('%s: while the sum is %j, nor is a card signed, and the agent can ask again', async (insurer, computeResult) => {
    const application = submittedTo(demo, insurer)
    Object.assign(application.priced, { computeResult })
    const page = await open(application)
    const { wanted } = page.authorization.state
    expect([page.failed.value, page.form.value, wanted]).toEqual([true, undefined, false])
    Object.assign(application.priced, { computeResult: '1280.50' })
    await page.load()
    expect([page.failed.value, page.form.value?.amount]).toEqual([false, '1280.50'])
  })

  test('8001: without consent', async () => {
    const { application, page } = await prepare('8001')
    page.agreed.value = false
    await page.pay()
    expect(prompts.toast).toBe('请阅读并同意《保费在线转账授权声明》!')
    expect(application.debit?.times).toBeUndefined()
  })
})

test.each([
  ['8021', home],
  ['8001', '/pages/product/payFD'],
  ['8091', '/pages/product/payLA'],
])('%s: a wrong code leads to %s', async (insurer, destination) => {
  const page = await open(submittedTo(demo, insurer))
  if (insurer === '8091') await page.pay()
  const { state, code, confirm } = page.authorization
  if (!code.sent.value) await code.get()
  await vi.waitFor(() => expect(code.sent.value).toBe(true))
  Object.assign(state, { typed: '000000', agreed: true })
  await confirm()
  expect([route(), state.wanted]).toEqual([destination, true])
})

test.each([
  ['8043'],
  ['8091'],
  // Its preview tells the cover.
  ['8005', '1e61eb1238b44b94a30d67146dab0cf3'],
])('%s: where the agent entered the premium, that is what is paid', async (insurer, productId?: string) => {
  const application = submittedTo(demo, insurer)
  application.productId = productId ?? application.productId
  const mainRisk = { ...application.priced.mainRisk!, countName: '保费', amount: '1000', premium: '341.35' }
  Object.assign(application.priced, { computeResult: '341.35', mainRisk })
  const { form } = await open(application)
  expect(form.value?.amount).toBe('1000.00')
})

test('8021: a bank may debit in batches only, or sign without a code', async () => {
  const slow = await open(submittedTo(demo, '8021', { accType: '邮政储蓄银行:403' }))
  await slow.pay()
  expect(sentTo('/payPolicy')).toMatchObject([{ payMode: '7' }])

  const { authorization } = await open(submittedTo(demo, '8021', { accType: '招商银行:308' }))
  await authorization.confirm()
  expect(prompts.toast).toBe('请阅读并且同意签约提示书')
  authorization.state.agreed = true
  await authorization.confirm()
  expect(authorization.state.wanted).toBe(false)
})

test('each insurer is told of the card what it wants to know', async () => {
  const holder = { appntName: '王秀兰', appntIdType: '0', bank: '105', accNo: '6222020000000012345' }
  const stored = await prepare('8004')
  await stored.page.pay()
  const accArea = '河北省:130000-石家庄市:130100'
  expect(sentTo('/xinTai/payAgain')).toMatchObject([{ ...holder, accArea, insureId: stored.application.id }])

  const dated = await prepare('8005')
  await dated.page.pay()
  const [body] = sentTo('/ChangCheng/payAgain')
  expect(body).toMatchObject({ ...holder, makeDate: dated.application.createTime, riskCode: 'R01' })
  expect(body).not.toHaveProperty('accArea')

  const elsewhere = await prepare('8004', { bank: '宁波银行:7002' })
  await elsewhere.page.pay()
  expect(sentTo('/xinTai/payAgain').at(-1)).toMatchObject({ bank: '7002' })

  const { page } = await prepare('8043', { accArea: '北京市:110000' })
  const [bank] = page.lines.value
  if (bank.kind === 'choice') bank.choose(page.form.value!.card, 0)
  await page.pay()
  expect(sentTo('/zhonghua/payMoney')).toMatchObject([
    {
      bankcode: '102',
      bankName: '工商银行',
      idName: '身份证',
      bankProvince: '110000',
      bankCity: '110000',
      totalPrem: '1280.50',
    },
  ])
})

test.each([
  ['8043', { bankNo: '' }, '卡号未填写'],
  ['8043', { bankNo: '62220A0012345' }, '银行卡号只能输入数字'],
  ['804703', { idno: '1301021968032100' }, '身份证号格式不正确'],
  ['804703', { accname: '', idno: '1' }, '姓名未填写'],
])('%s: %o is told before anything is sent', async (insurer, typed, fault) => {
  const { application, page } = await prepare(insurer)
  Object.assign(page.form.value!.card, typed)
  await page.pay()
  expect(prompts.toast).toBe(fault)
  expect(application.debit?.times).toBeUndefined()
})

test('804703: an unsigned card is signed at the bank first, whose page leads back', async () => {
  const application = submittedTo(demo, '804703')
  await open(application)
  await vi.waitFor(() => expect(route()).toBe('/pages/product/webTo'))
  expect(topPage.value!.query.signsCard).toBe(application.id)

  navigateTo(`/pages/product/payAX?id=${application.id}&QY=1`)
  const { form } = runPage(usePayByCard)
  await vi.waitFor(() => expect(form.value?.card.accname).toBe('王秀兰'))
  expect(sentTo('/signBank')).toHaveLength(1)
})

test('back asks while money is on its way, and all lists show what became of it, those opened meanwhile, too', async () => {
  const openList = () => {
    navigateTo('/pages/mine/myOrdersNew')
    const renewOrder = vi.fn()
    topPage.value!.offer({ renewOrder })
    return renewOrder
  }
  const below = openList()
  const { application, page } = await prepare('8004')
  demo.answer('/xinTai/payAgain', 'slow', 1)
  openDialog.mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  const paying = page.pay()
  await vi.waitFor(() => expect(sentTo('/xinTai/payAgain')).toHaveLength(1))
  pressBack()
  await vi.waitFor(() => expect(told()).toHaveLength(1))
  expect(route()).toBe(topPageOf(application))
  pressBack()
  await vi.waitFor(() => expect(route()).toBe('/pages/mine/myOrdersNew'))
  const lists = [below, openList()]
  expect(below).not.toHaveBeenCalled()
  await paying
  expect(lists.map(({ mock }) => mock.calls)).toEqual([[[application.id]], [[application.id]]])
})

test('8091: the close button leads back to the order lists, or home after a question', async () => {
  switchTab(ordersTab)
  await open(submittedTo(demo, '8091'))
  topPage.value!.onBarButton.run(0, 'close')
  expect(route()).toBe(ordersTab)

  navigateTo('/pages/product/payLA?id=1')
  runPage(usePayByCard)
  topPage.value!.onBarButton.run(0, 'close')
  await vi.waitFor(() => expect(route()).toBe(home))
  expect(told()).toEqual(['请确认离开'])
})
