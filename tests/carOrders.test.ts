import { effectScope, nextTick, ref } from 'vue'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import type { Basis, Commission, QuotedOrder } from '@/domain/shie/commission'
import { periods } from '@/domain/shie/orderFilter'
import { carQuote, carSettings } from '@/handover'
import { navigateTo, pressBack, topPage } from '@/navigator'
import { useCarOrders } from '@/pages/shie/order/order'
import type { Chosen } from '@/pages/shie/order/orderList'
import { useOrderFilter } from '@/pages/shie/order/screen'
import { useCommission } from '@/pages/shie/setcost/setcost'
import { useQuotePoster } from '@/pages/shie/shareimg/shareimg'
import { useQuoteText } from '@/pages/shie/sharetext/sharetext'
import type { Demo } from '../demo'
import { insurerConfigs } from '../demo/cars/settings'
import { hurry, runPage, signIn, startApp } from './app'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

let demo: Demo
beforeEach(async () => {
  openDialog.mockReset().mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
  carSettings.insurers.write(insurerConfigs)
})

/** The queries and paths of what was asked of services whose path has this in it. */
const asked = (path: string) =>
  vi
    .mocked(fetch)
    .mock.calls.map(([address]) => new URL(String(address)))
    .filter(({ pathname }) => pathname.includes(path))

describe('the list of car orders', () => {
  async function open(idx = 0) {
    navigateTo(`/pages/shie/order/order?idx=${idx}`)
    const page = runPage(useCarOrders)
    await vi.waitFor(() => expect(page.list.orders.state).toBe('ready'))
    return page
  }
  const query = () => Object.fromEntries(asked('/orderList').at(-1)!.searchParams)
  const press = ({ list, actionsOf }: Awaited<ReturnType<typeof open>>, text: string) => {
    const [order] = list.orders.rows
    return actionsOf(order)
      .find((action) => action.text === text)!
      .run()
  }

  test('asks for the states of its tab, and keeps the insurers but not the days of the filter', async () => {
    const { list } = await open()
    expect(query()).toMatchObject({ pageIndex: '1', pageSize: '10', status: '', all: 'true' })

    const days = { startDateTime: '2020-01-01', endDateTime: '2020-02-01' }
    await list.narrow({ status: '2,9', companyCode: '9801', ...days })
    expect(query()).toMatchObject({ status: '2,9', all: 'false', companyCode: '9801', ...days })
    expect(list.summary).toBe('报价成功、报价失败、平安、2020-01-01 至 2020-02-01')

    const noDays = { startDateTime: '', endDateTime: '' }
    await list.openTab(1)
    expect(query()).toMatchObject({ status: '2,20,30', all: 'false', companyCode: '9801', ...noDays })
    expect(list.orders.rows.map(({ status }) => status)).not.toContain(23)

    await list.narrow({ status: '', companyCode: '', ...days })
    expect(list.tab).toBe(0)
    list.filter.searchKey = '没有'
    await list.search()
    expect(query()).toMatchObject({ searchKey: '没有', ...noDays })
    expect(list.orders.rows).toEqual([])
  })

  test('leads on from an order by its tab, unless its insurer is gone or refuses the car', async () => {
    const page = await open(1)
    const { list } = page
    const [row] = list.orders.rows
    const [insurer] = insurerConfigs.filter(({ companyCode }) => companyCode === row.supplierId)
    // Quoted with the insurer's other account.
    row.configId = insurer.accountInfoList[1].apiConfigId
    press(page, '去核保')
    expect(topPage.value).toMatchObject({
      route: '/pages/shie/underdetails/underdetails',
      query: { state: '1', type: '0' },
    })
    expect(carQuote.row.read()).toMatchObject({ priceItemId: row.priceItemId })
    pressBack()

    row.policyExtInfo = JSON.stringify([{ extKey: 'claimTimes', extName: '出险次数', extValue: '3' }])
    carSettings.insurers.write([{ ...insurer, underWritingLimitRules: [{ key: 'claimTimes', value: 3 }] }])
    await press(page, '去核保')
    expect(openDialog).toHaveBeenLastCalledWith(expect.objectContaining({ text: '此车保司拒保' }))
    // The order itself can be read all the same.
    page.open(row)
    expect(topPage.value!.query).toEqual({ state: '1', type: '1' })
    pressBack()

    carSettings.insurers.write([{ ...insurer, defaultAccountInfo: insurer.accountInfoList[0], accountInfoList: null }])
    await page.open(row)
    expect(openDialog).toHaveBeenLastCalledWith(expect.objectContaining({ text: '保单已失效' }))
    await vi.waitFor(() => expect(list.orders.state).toBe('ready'))
    await list.openTab(0)
    page.open(list.orders.rows[0])
    expect(topPage.value!.route).toBe('/pages/shie/order/details/details')
    pressBack()
    pressBack()
    expect(topPage.value!.route).toBe('/pages/mine/index')
  })

  test('withdraws once for two taps, and shows what has become of the order after a lost reply', async () => {
    hurry()
    const page = await open(2)
    demo.answer('/repeal', 'lost')
    const requests = asked('/orderList').length
    demo.answer('/orderList', 'silent')
    const withdrawn = press(page, '撤回')
    press(page, '撤回')
    // Nothing can be done with the rows around it, and the list stays where it is.
    await vi.waitFor(() => expect(page.list.orders).toMatchObject({ outdated: false, blocked: [0] }))
    // The next order may stand where the agent taps once more.
    press(page, '撤回')
    expect(asked('/repeal')).toHaveLength(1)
    expect(asked('/orderList')).toHaveLength(requests + 1)
    // Later another one can be withdrawn, also before they have come.
    await withdrawn
    press(page, '撤回')
    expect(asked('/repeal')).toHaveLength(2)
  })

  test('shows what became of a withdrawal that was under way when the agent opened it again', async () => {
    hurry()
    const page = await open(2)
    const [{ priceItemId }] = page.list.orders.rows
    demo.answer('/repeal', 'slow', 1)
    const withdrawn = press(page, '撤回')
    pressBack()
    const { orders } = (await open(2)).list
    expect(orders.rows[0].priceItemId).toBe(priceItemId)
    await withdrawn
    await vi.waitFor(() => expect(orders.rows.map((order) => order.priceItemId)).not.toContain(priceItemId))
  })

  test('gives the days of the filter as the calendar has them', () => {
    const cases = [
      ['近一周', '2023-01-03', '2022-12-27'],
      ['近一月', '2023-03-28', '2023-02-28'],
      ['近一月', '2023-03-29', '2023-02-26'],
      ['近一月', '2023-03-31', '2023-02-28'],
      ['近一月', '2024-03-30', '2024-02-28'],
      ['近一月', '2023-01-15', '2022-12-15'],
      ['近三月', '2023-05-29', '2023-02-26'],
      ['近三月', '2023-01-31', '2022-10-31'],
      ['近三月', '2023-12-31', '2023-09-30'],
    ]
    for (const [name, today, start] of cases) {
      expect(periods.find((period) => period.name === name)!.begin(today), `${name} ${today}`).toBe(start)
    }
  })

  test('forgets states and insurers with each opening of the filter, and takes the days along when it is cancelled', async () => {
    vi.useFakeTimers({ now: new Date(2023, 4, 29, 12), toFake: ['Date'] })
    const shown = ref(true)
    const applied: Chosen[] = []
    const scope = effectScope()
    const filter = scope.run(() => useOrderFilter(() => shown.value, applied.push.bind(applied)))!
    const [states, insurers] = filter.choices
    filter.pickPeriod(2)
    filter.cancel()
    const days = { startDateTime: '2023-02-26', endDateTime: '2023-05-29' }
    expect(applied.at(-1)).toEqual({ status: '', companyCode: '', ...days })

    states.pick(2)
    states.pick(1)
    insurers.pick(1)
    filter.confirm()
    expect(applied.at(-1)).toMatchObject({ status: '9,2', companyCode: '9801', startDateTime: '2023-04-29' })
    shown.value = false
    await nextTick()
    expect(states.options[0]).toEqual({ text: '全部', chosen: true })
    scope.stop()
  })
})

describe('what an agent earns with a quote', () => {
  const person = { name: '王芳' }
  const order = {
    orderId: 'A/1',
    carInfo: { licenseNo: '冀A12345' },
    ownerInfo: person,
    applicantInfo: person,
    insuredInfo: person,
    ciPremium: '950.00',
    biPremium: '2000.00',
    carshipTax: '300.00',
    totalPremium: 3250,
    ciBeginDate: '2026-03-01 00:00:00',
    coverageList: [
      { coverageCode: 10501, coverageName: '交强险', insuredPremium: 950 },
      { coverageName: '三者险', insuredAmount: 1000000, insuredPremium: '1500.00' },
      { coverageName: '车损险', insuredAmount: '2000.5', insuredPremium: 500 },
    ],
    exInfoList: '',
  } as unknown as QuotedOrder

  async function reckon(change: Partial<QuotedOrder> = {}) {
    navigateTo('/pages/shie/setcost/setcost', { insureList: JSON.stringify({ ...order, ...change }) })
    const page = runPage(useCommission)
    await vi.waitFor(() => expect(topPage.value!.overlay.shown).toBe(false))
    return page
  }

  test('is reckoned from the premium without its tax, or from the whole', async () => {
    const { commission, reckon: start, reckoned, total } = await reckon()
    expect(asked('/rateInfo/')[0].pathname).toMatch(/A%2F1$/)
    expect(openDialog).toHaveBeenCalledWith(expect.objectContaining({ text: '获取政策失败，请联系内勤咨询' }))

    Object.assign(commission, { rates: { ...commission.rates, ciPremium: 4, biPremium: '25' }, reward: '50' })
    start()
    expect(reckoned.value.points.map(({ points }) => points)).toEqual([35.85, 471.7, 0, 50])
    expect(total.value).toBe(557.55)
    start('full')
    expect(total.value).toBe(588)

    // What is no number counts as nothing, and spoils no sum.
    Object.assign(commission, { rates: { ...commission.rates, carshipTax: '无' }, reward: '无' })
    start('full')
    expect(total.value).toBe(538)

    // As the agency's doubles have it, not as money is rounded elsewhere.
    const small = await reckon({ ciPremium: '1.90', biPremium: 0, carshipTax: '' })
    small.commission.rates.ciPremium = '15'
    small.reckon('full')
    expect(small.total.value).toBe(0.28)
  })

  const commission: Commission = {
    order,
    rates: { ciPremium: 4, biPremium: 25, carshipTax: '', fcPremium: '' },
    reward: '50',
  }
  const openWith = (route: string, change: Partial<QuotedOrder> = {}) =>
    navigateTo(route, { setcostList: JSON.stringify({ ...commission, order: { ...order, ...change } }) })

  test('is left to the customer in the text of the quote, which another basis writes anew', () => {
    openWith('/pages/shie/sharetext/sharetext')
    const { text, write } = runPage(useQuoteText)
    const lines = text.value.split('\n')
    expect(lines).toHaveLength(20)
    expect(lines[2]).toBe('合计保费3250元；优惠557.55元；优惠后实缴金额为2692.45元。')
    expect(lines[8]).toBe('')
    expect(lines[11]).toBe('交强险 950元；三者险（保额100万） 1500.00元；车损险（保额2000.50） 500元；')
    expect(lines[14]).toBe('商业险保险起期：--')

    text.value = '改过'
    write('full' satisfies Basis)
    expect(text.value).toContain('优惠588元')
  })

  test('tells the customer nothing that the platform leaves out', () => {
    const [, cover] = order.coverageList!
    const unpriced = { ...cover, insuredPremium: null }
    const exInfoList = JSON.stringify([{ extKey: 'biCpicScore', extName: null, extValue: '80' }])
    const missing = { carInfo: undefined, ownerInfo: undefined }
    openWith('/pages/shie/sharetext/sharetext', { ...missing, coverageList: [unpriced], exInfoList })
    const lines = runPage(useQuoteText).text.value.split('\n')
    expect([lines[0], lines[11], lines[17]]).toEqual(['尊敬的车主 您好！', '三者险（保额100万）；', '80'])
  })

  test('does not stand on the poster', () => {
    carQuote.row.remove()
    const score = (extValue: string) => ({ extKey: 'biCpicScore', extName: '评分', extValue })
    openWith('/pages/shie/shareimg/shareimg', {
      fcPremium: 100,
      productPlanList: [{ planName: '驾乘险', insuredNum: 2, insuredPremium: 100 }],
      exInfoList: JSON.stringify([score('80'), score('90')]),
    })
    const { facts, rows } = runPage(useQuotePoster)
    expect(facts.slice(7).map(({ value }) => value)).toEqual(['2026-03-01', '', '80', '90'])
    expect(rows.map((row) => row.join(' '))).toEqual([
      '三者险 1000000 1500.00',
      '车损险 2000.5 500',
      '驾乘险 2份 100',
      '交强险合计 950.00',
      '商业险合计 2000.00',
      '车船税合计 300.00',
      '非车险合计 100',
    ])
  })
})
