import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { accountFault, accountOf } from '@/domain/payment/account'
import { groupProduct } from '@/domain/groupPolicy'
import { inFen } from '@/domain/money'
import { navigateBack, navigateTo, pressBack, reLaunch, topPage } from '@/navigator'
import { useSecondDebit } from '@/pages/mine/goZF'
import { usePayment } from '@/pages/product/payment'
import type { LinkCard } from '@/platform/share'
import { homePage, minePage } from '@/routes'
import type { Demo } from '../demo'
import { newApplication } from '../demo/sale/application/first'
import { products } from '../demo/sale/catalogue'
import { policyIdOf } from '../demo/sale/companies'
import { hurry, notices, runPage, settled, signIn, startApp } from './app'
import { submittedTo } from './submitted'

const { openDialog, openBrowser, sendCard, sendPicture } = vi.hoisted(() => ({
  openDialog: vi.fn(),
  openBrowser: vi.fn(),
  sendCard: vi.fn(),
  sendPicture: vi.fn(),
}))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/platform/systemBrowser', () => ({ openBrowser }))
vi.mock('@/platform/share', () => ({
  prepareCard: async (card: LinkCard) => () => sendCard(card),
  preparePicture: async (address: string) => () => sendPicture(address),
}))

const orders = '/pages/mine/agentDetails'

let demo: Demo
beforeEach(async () => {
  hurry()
  vi.resetAllMocks()
  openDialog.mockResolvedValue(true)
  openBrowser.mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
  reLaunch(minePage)
  navigateTo(orders)
})

const told = () => openDialog.mock.calls.map(([{ text }]) => text)
const sent = (path: string) =>
  vi.mocked(fetch).mock.calls.flatMap(([address, init]) => {
    const [url, query = ''] = String(address).split('?')
    return url.endsWith(path) ? [String(init?.body ?? query)] : []
  })

/** Opens a page, and waits until it has asked for what it shows. */
async function open<Unit>(address: string, use: (page: NonNullable<typeof topPage.value>) => Unit) {
  vi.mocked(fetch).mockClear()
  navigateTo(address)
  const unit = runPage(use)
  await settled()
  return unit
}

test.each([
  ['19.99', '1999'],
  [1280.5, '128050'],
  ['1.005', '101'],
  ['', undefined],
])('%s yuan are %s fen', (yuan, fen) => expect(inFen(yuan)).toBe(fen))

describe('a payment by link', () => {
  const pay = '/insurer/payment?id='
  test.each([
    { page: 'payment', service: 'insured/sendPayUrl', modes: ['browser', 'picture', 'browser'] },
    { page: 'payment', query: 'prodType=4', service: 'insured/YanZhaoPay', modes: ['card', 'browser'] },
    { page: 'paymentTP', service: 'insured/getPayUrl', modes: ['browser'] },
    { page: 'paymentTKTX', query: 'premiums=9.9', service: 'tkGroup/pay', modes: ['browser', 'picture', 'browser'] },
    { page: 'paymentTKTX', query: 'premiums=9.9&AOrD=true', service: 'tkGroup/batchPay', modes: ['browser'] },
  ])('of $page?$query leads there by $modes', async ({ page, query = '', service, modes }) => {
    const { id } = submittedTo(demo, '8069')
    const unit = await open(`/pages/product/${page}?id=${id}&type=2&${query}`, usePayment)
    openDialog.mockResolvedValue(false)
    for (const [position, mode] of modes.entries()) {
      unit.mode.value = unit.modes[position]
      await Promise.all([unit.pay(), unit.pay()])
      const [address] = { browser: openBrowser, picture: sendPicture, card: sendCard }[mode]!.mock.lastCall!
      expect(address.href ?? address).toContain(mode === 'picture' ? `paymentCode?id=${id}` : pay + id)
    }
    expect(sent('/' + service)).toHaveLength(modes.length)
    expect(told()).toEqual(modes.map(() => '是否支付成功？'))
    openDialog.mockResolvedValue(true)
    await unit.pay()
    expect(topPage.value!.route).toBe(orders)
  })

  it('begins only when the agent has read the premium', async () => {
    const { id } = submittedTo(demo, '8069')
    demo.answer('/insuredInfo', 'refused', 1)
    const unit = await open(`/pages/product/payment?id=${id}&type=1&prodType=4`, usePayment)
    await unit.pay()
    expect([unit.failed.value, sent('/YanZhaoPay')]).toEqual([true, []])
    await unit.load()
    expect(unit.bill.premium).toBe('1280.50')
    await unit.pay()
    expect(sent('/YanZhaoPay')).toEqual([expect.stringContaining('totalFee=128050')])
    expect(topPage.value!.route).toBe(homePage)
  })

  it('of a company’s policy has the premium of its staff, where the order lacks it', async () => {
    const product = products.find(({ id }) => id === groupProduct)!
    const application = newApplication(demo, demo.agents[0], product)
    demo.applications.unshift(application)
    const unit = await open(`/pages/product/paymentTKTX?id=${policyIdOf(application)}&type=2&premiums=`, usePayment)
    expect(unit.bill.premium).toBe(application.priced.computeResult)
  })

  test.each(['sendPayUrl', 'picture'])('that fails (%s) asks for no result, and can be repeated', async (fault) => {
    const { id } = submittedTo(demo, '8069')
    const unit = await open(`/pages/product/payment?id=${id}&type=2`, usePayment)
    unit.mode.value = unit.modes[1]
    if (fault === 'picture') sendPicture.mockRejectedValueOnce(new Error('no WeChat'))
    else demo.answer('/sendPayUrl', 'refused', 1)
    vi.spyOn(console, 'error').mockImplementationOnce(() => {})
    const failing = unit.pay()
    await vi.waitFor(() => expect(notices).not.toEqual([]))
    await failing
    expect(told()).toEqual([])
    await unit.pay()
    expect(told()).toContain('是否支付成功？')
  })

  test.each([
    ['after an application to the home page, once the agent agrees', '', ['请确认离开'], homePage],
    ['for new staff back to them, where their bill is known', '&AOrD=true', [], orders],
  ])('is left %s', async (_, query, questions, route) => {
    await open(`/pages/product/paymentTKTX?id=TK1&type=1&premiums=100${query}`, usePayment)
    topPage.value!.onBarButton.run(0, 'close')
    await settled()
    expect([told(), topPage.value!.route]).toEqual([questions, route])
  })

  it('doesn’t call the agent back who has left', async () => {
    const { id } = submittedTo(demo, '8069')
    const unit = await open(`/pages/product/payment?id=${id}&type=2`, usePayment)
    const paying = unit.pay()
    navigateBack()
    await paying
    expect(openBrowser).not.toHaveBeenCalled()
  })
})

describe('a repeated debit', () => {
  const item = (label: string, defValue: string, more = {}) => ({
    id: label,
    moduleName: '银行信息',
    label,
    name: label,
    dataType: label === 'bank' ? 2 : 1,
    defValue,
    optValue: '[{"label":"1","name":"A"},{"label":"2","name":"B"}]',
    ...more,
  })
  const application = (...items: ReturnType<typeof item>[]) => ({ apiInsuredItemList: items }) as never
  const number = item('accNo', '62')

  test.each([
    { items: [item('bank', 'B:2'), number], changed: false },
    { items: [number, item('bank', 'A:1')], changed: false },
    { items: [number, item('bank', 'B:2')], changed: true },
    { items: [number, item('bank', '')], changed: true },
    { items: [item('bank', 'B:2', { moduleName: '其他' }), number, item('bank', 'B:2')], changed: false },
    { items: [item('bank', 'B:2')], changed: undefined },
  ])('knows whether the account counts as changed: $changed', ({ items, changed }) => {
    expect(accountOf(application(...items))?.isChanged).toBe(changed)
  })

  test.each([
    [{ limitType: 4 }, 'AB7', undefined],
    [{ limitType: 4 }, 'AB', '请正确输入银行信息中的accNo'],
    [{ limitType: 4, isRequired: true }, '', '银行信息中的accNo不能为空'],
    [{ isRequired: true }, '', undefined],
    [{ isRequired: true, dataType: 4 }, '', '银行信息中的accNo不能为空'],
    [{ limitType: 0 }, '110101199003070010', '请正确输入银行信息中的accNo'],
    [{ limitType: 2 }, 'any text', undefined],
  ])('checks %o: "%s"', (rule, value, fault) => {
    expect(accountFault(accountOf(application(item('accNo', value, rule)))!)).toBe(fault)
  })

  test.each([
    ['A:1', undefined],
    ['B:2', '银行信息中的RelaPrtNo不能为空'],
  ])('misses only what the application asked: of a pension paid by %s', (mode, fault) => {
    const pension = item('LiveGetMode', mode, { dataType: 2 })
    const policy = item('RelaPrtNo', '', { limitType: 5, isRequired: true })
    expect(accountFault(accountOf(application(pension, policy, number))!)).toBe(fault)
  })

  const openAgain = (totalPrem = '128050') => {
    const { id } = demo.applications[0]
    return open(`/pages/mine/goZF?totalPrem=${totalPrem}&insuredId=${id}`, useSecondDebit)
  }
  const answers = { startDate: '2030-01-01', services: '电话回访:3' }
  beforeEach(() => void submittedTo(demo, '8018', answers))

  it('is asked for once by a double tap, then leads to the orders', async () => {
    const unit = await openAgain()
    expect(unit.premium.value).toBe(1280.5)
    unit.way.value = unit.ways[1]
    await Promise.all([unit.submit(), unit.submit()])
    const [body, ...more] = sent('/submitBank').map((text) => JSON.parse(text))
    expect(more).toEqual([])
    expect(body).toMatchObject({ changeType: false, payAgain: '2' })
    expect(body.insuredDataVoList.at(-1)).toEqual({
      insuredId: demo.applications[0].id,
      dataLabel: '128050',
      label: 'sumPrem',
    })
    expect(topPage.value!.route).toBe(minePage)
  })

  it.each(['', '0'])('has the sum that the order lacks (“%s”) from the application, or none is taken', async (none) => {
    const [{ priced }] = demo.applications
    Object.assign(priced, { computeResult: null })
    const unit = await openAgain(none)
    await unit.submit()
    expect([unit.failed.value, unit.premium.value, sent('/submitBank')]).toEqual([true, '', []])
    Object.assign(priced, { computeResult: '1280.50' })
    await unit.load()
    await unit.submit()
    expect([unit.premium.value, sent('/submitBank')]).toEqual([1280.5, [expect.stringContaining('"128050"')]])
  })

  it('whose reply is lost isn’t repeated before the agent has looked it up', async () => {
    demo.answer('/submitBank', 'http500', 1)
    await (await openAgain()).submit()
    expect(told().at(-1)).toContain('保费可能已经扣除')
    expect(topPage.value!.route).toBe(minePage)

    const unit = await openAgain()
    openDialog.mockImplementation(async ({ text }) => !text.includes('已提交过支付'))
    await unit.submit()
    expect(sent('/submitBank')).toEqual([])
    openDialog.mockResolvedValue(true)
    await unit.submit()
    expect(sent('/submitBank')).toHaveLength(1)
  })

  it('asks before the agent leaves it under way', async () => {
    const unit = await openAgain()
    const { route } = topPage.value!
    openDialog.mockImplementation(async ({ text }) => !text.includes('正在支付'))
    demo.answer('/submitBank', 'slow')
    const submitted = unit.submit()
    await vi.waitFor(() => expect(sent('/submitBank')).toHaveLength(1), { interval: 1 })
    pressBack()
    expect(topPage.value!.route).toBe(route)
    await submitted
  })
})
