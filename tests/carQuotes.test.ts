import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { usualTax } from '@/domain/shie/carTax'
import type { NonCarPlan } from '@/domain/shie/nonCar'
import { takesCar } from '@/domain/shie/packages'
import { emptyQuoteForm, type QuoteForm } from '@/domain/shie/quoteForm'
import type { ChosenInsurer, QuoteRow } from '@/domain/shie/quotes'
import type { CoverKind, InsurerConfig } from '@/domain/shie/settings'
import { carQuote, carSettings, lastCity } from '@/handover'
import { navigateBack, navigateTo, pressBack, topPage } from '@/navigator'
import { usePackages } from '@/pages/shie/comboInfoList/comboInfoList'
import { useFastQuotes } from '@/pages/shie/copyquote/copyquote'
import { useOrderHistory } from '@/pages/shie/order/details/details'
import { summaryOf, usePriceHistory } from '@/pages/shie/orderItem'
import { useQuotes } from '@/pages/shie/quote'
import type { Demo } from '../demo'
import { packagesIn } from '../demo/cars/packages'
import { coverKinds, insurerConfigs } from '../demo/cars/settings'
import { runPage, sentTo, signIn, startApp } from './app'

const openDialog = vi.hoisted(() => vi.fn())
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
const lastTold = () => openDialog.mock.lastCall?.[0].text

const detailPage = '/pages/shie/underdetails/underdetails'
const configs = insurerConfigs as InsurerConfig[]

let demo: Demo
beforeEach(async () => {
  openDialog.mockReset().mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
  carSettings.insurers.write(configs)
  lastCity.write({ cityName: '石家庄市', cityCode: '130100' })
})

function storeForm(changes: Partial<QuoteForm> = {}) {
  const form = emptyQuoteForm()
  Object.assign(form.carInfo, { licenseNo: '冀A12345', frameNo: 'LSVAA2180N2199999', carPrice: '150000' })
  Object.assign(form.carInfo, { autoModelName: '帕萨特', energyType: '0', firstRegisterDate: '2026-05-01' })
  form.carInfo.usageAttribute = '3'
  form.ownerInfo.name = '陈志强'
  form.coverageList = [{ coverageCode: '10501' }, { coverageCode: '10002', insuredAmount: '2000000' }]
  carQuote.form.write({ ...form, ciBeginDate: '2027-03-01', ...changes })
}

/** One of the insurers refuses every car, one wants a code first. */
const refusing = 9807
const guarded = 9810

const chosen = (companyCode: number, changes: Partial<ChosenInsurer> = {}): ChosenInsurer => ({
  ...insurerConfigs.find((config) => config.companyCode === companyCode)!,
  checked: true,
  autoModelName: '',
  serviceRiskList: [],
  extInfo: { wantDis: '0.9' },
  ...changes,
})

async function openBoard(...insurers: ChosenInsurer[]) {
  if (!carQuote.form.read()) storeForm()
  carQuote.insurers.write(insurers)
  navigateTo('/pages/shie/quote')
  const board = runPage(useQuotes)
  await ended(board)
  return board
}

const ended = ({ cards }: { cards: { state: string }[] }) =>
  vi.waitFor(() => expect(cards.map(({ state }) => state)).not.toContain('quoting'))

describe('the quote board', () => {
  it('shows of each insurer its price, its refusal, or the code that it wants', async () => {
    const { cards } = await openBoard(chosen(9801), chosen(refusing), chosen(guarded))
    expect(cards).toMatchObject([
      { name: '平安', state: 'quoted', quote: { status: 2, totalPremium: expect.any(Number) } },
      { state: 'failed', message: '该车型暂不承保，请选择其他保险公司', quote: { statusDesc: '报价失败' } },
      { state: 'failed', quote: undefined, challenge: { verificationCodeType: 1 } },
    ])
  })

  it('asks each insurer for the whole form, with its own account, model and services', async () => {
    storeForm({ biBeginDate: null, carTaxInfo: usualTax({ energyType: '0' }) })
    const covers = carQuote.form.read()!.coverageList!
    const worth = { insuredAmount: '150000' }
    covers.push({ coverageCode: '10001', ...worth }, { coverageCode: '80005', ...worth })
    carQuote.form.write({ ...carQuote.form.read()!, coverageList: covers })
    const addOn: CoverKind = { riskCode: '80005', riskName: '', type: 2, newEnergy: 0, sameToMain: true }
    const kinds = coverKinds as CoverKind[]
    carSettings.covers.write(kinds.map((kind) => (kind.showInput ? { ...kind, childRiskInfoList: [addOn] } : kind)))
    const carInfo = { ...emptyQuoteForm().carInfo, autoModelName: '途观', energyType: '1' }
    const itemList = [{ value: '2', label: '2次' }]
    const service = { riskName: '', type: 3, newEnergy: 0, itemList }
    const serviceRiskList = [
      { ...service, riskCode: 'A', selectItem: itemList[0], inputValue: '3' },
      { ...service, riskCode: 'B', selectItem: { value: '', label: '' }, inputValue: '0' },
      { ...service, riskCode: 'C', itemList: [], selectItem: itemList[0] },
    ]
    const plan = { planCode: 'JC01' } as NonCarPlan
    const same = { ...carQuote.form.read()!.carInfo }
    await openBoard(
      chosen(9801, { carInfo, serviceRiskList }),
      chosen(9802, { selectedNoCarPlanList: [plan] }),
      chosen(9803, { carInfo: same }),
    )

    const [own, plain, samePicked] = sentTo('/shie/api/quote')
    expect(own).toMatchObject({ configId: 130100010, biBeginDate: null, carInfo: { autoModelName: '途观' } })
    // The car is the same one, also if its frame number was corrected since the model was picked.
    const { frameNo, usageAttribute } = plain.carInfo
    expect(own.carInfo).toMatchObject({ frameNo, usageAttribute })
    expect([own, plain].map(({ carTaxInfo }) => carTaxInfo.vvTaxStateLabel)).toEqual(['免税车', '缴税'])
    // Another model has another worth, which its add-on repeats.
    expect([plain.coverageList, samePicked.coverageList]).toEqual([covers, covers])
    expect(own.coverageList).toEqual([
      ...covers.slice(0, -2),
      { coverageCode: '10001' },
      { coverageCode: '80005' },
      { coverageCode: 'A', serviceNum: '2' },
      { coverageCode: 'A', serviceNum: '3' },
    ])
    expect(own).not.toHaveProperty('insProductPlans')
    expect(plain).toMatchObject({ insProductPlans: [plan], carInfo: { autoModelName: '帕萨特' } })
  })

  it('never asks for a beginning that has passed', async () => {
    storeForm({ ciBeginDate: '2027-01-01 15:00:00', ciDateAtOnce: true, biBeginDate: '2027-01-02' })
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 0, 1, 15, 10) })
    demo.answer('/shie/api/quote', 'lost', 1)
    const board = await openBoard(chosen(9801))
    vi.setSystemTime(new Date(2027, 0, 2, 16, 10))
    await board.quote(board.cards[0])
    const begins = sentTo('/quote').map(({ ciBeginDate, biBeginDate }) => [ciBeginDate, biBeginDate])
    expect(begins).toEqual([
      ['2027-01-01 16:00:00', '2027-01-02'],
      ['2027-01-02 17:00:00', '2027-01-03'],
    ])
  })

  it('asks all once more: for a typed discount, or with the code that one of them wanted', async () => {
    const board = await openBoard(chosen(9801), chosen(guarded))
    board.start({ wishes: { selfPricingCoef: '', wantDis: '0.5' } })
    await ended(board)
    expect(sentTo('/quote').slice(2)).toMatchObject([
      { extInfo: { wantDis: '0.5', selfPricingCoef: '' } },
      { extInfo: { wantDis: '0.5', selfPricingCoef: '' } },
    ])

    demo.codes.set(`车险平台 ${demo.agents[0].agentCode}`, '123456')
    board.askCode(board.cards[1])
    board.submitCode('123456')
    await ended(board)
    expect(sentTo('/quote').slice(4)).toMatchObject([
      { rpaCode: '123456', extInfo: { wantDis: '0.9' } },
      { rpaCode: '123456', extInfo: { wantDis: '0.9' } },
    ])
    expect(board.challenged).toBeUndefined()
    expect(board.cards.map(({ state }) => state)).toEqual(['quoted', 'quoted'])
  })

  it.each(['http500', 'lost', 'refused'] as const)(
    'ends a card whose reply is %s, and asks for it alone with the same words',
    async (kind) => {
      demo.answer('/shie/api/quote', kind, 1)
      const board = await openBoard(chosen(9801))
      expect(board).toMatchObject({
        hasAnswer: true,
        cards: [{ state: 'failed', message: expect.stringMatching(/./) }],
      })
      storeForm({ coverageList: [] })
      board.quote(board.cards[0])
      await ended(board)
      expect(board.cards[0]).toMatchObject({ state: 'quoted', message: '' })
      expect(sentTo('/quote')[1]).toEqual(sentTo('/quote')[0])
    },
  )

  it('drops what comes late for an earlier batch', async () => {
    const board = await openBoard(chosen(9801))
    demo.answer('/shie/api/quote', 'http500', 1)
    board.start()
    const [late] = board.cards
    board.start()
    await ended({ cards: [late] })
    await ended(board)
    expect([late.state, board.cards[0].state]).toEqual(['failed', 'quoted'])
  })

  it('hands a quote on to underwriting, also one of the other account, unless its insurer refuses the car', async () => {
    const other = chosen(9801)
    const board = await openBoard({ ...other, defaultAccountInfo: other.accountInfoList[1] })
    board.underwrite(board.cards[0])
    expect(topPage.value).toMatchObject({ route: detailPage, query: { state: '1' } })
    expect(carQuote.row.read()).toMatchObject({ supplierName: '平安', configId: 130100011, companyCode: 9801 })
    navigateBack(2)

    const { carInfo } = emptyQuoteForm()
    storeForm({ carInfo: { ...carInfo, licenseNo: '冀A12343' } })
    const strict = await openBoard(chosen(9804))
    await strict.underwrite(strict.cards[0])
    expect(lastTold()).toBe('此车保司拒保')
    carSettings.insurers.write(configs.slice(0, 1))
    await strict.underwrite(strict.cards[0])
    expect(lastTold()).toBe('保单已失效')
    expect(topPage.value!.route).toBe('/pages/shie/quote')
    // Without any insurers nothing is known against the car.
    carSettings.insurers.write([])
    strict.underwrite(strict.cards[0])
    expect(topPage.value!.route).toBe(detailPage)
  })

  it('takes a quote back, and is left for the orders', async () => {
    const board = await openBoard(chosen(9801))
    const [card] = board.cards
    demo.carQuotes[0].status = 24
    await board.takeBack(card)
    expect([card.state, lastTold()]).toEqual(['quoted', '撤回失败，请在订单中查看报价状态'])
    for (const answer of ['lost', 'normal'] as const) {
      demo.carQuotes[0].status = 2
      demo.answer('/shie/api/repeal', answer, 1)
      await board.takeBack(card)
      expect([card.state, card.quote!.statusDesc, demo.carQuotes[0].status]).toEqual(['failed', '已撤回', -1])
    }

    pressBack()
    expect(topPage.value!.route).toBe('/pages/shie/order/order')
  })
})

test.each([
  ['2016-03-15', 8, true, true],
  ['2016-03-14', 8, true, false],
  ['2016-03-14', '0', true, true],
  ['2016-03-14', 8, false, true],
  [undefined, 8, true, false],
])('a car registered on %s: limit %s, with damage cover %s', (registered, limitCarAge, includeCarDamage, expected) => {
  const option = { id: 1, title: '', detail: '', limitCarAge, includeCarDamage }
  expect(takesCar(option, registered, '2024-03-15')).toBe(expected)
})

test('one package of each insurer is quoted, with the car and its people only', async () => {
  storeForm()
  carQuote.packages.write(packagesIn('130100').map((group) => ({ ...group, cityCode: '130100' })))
  navigateTo('/pages/shie/comboInfoList/comboInfoList')
  const { groups, chosen, tick, quote } = runPage(usePackages)
  await quote()
  expect(lastTold()).toBe('请选择套餐')

  const [[first, second], [third], [fourth]] = groups.map(({ comboList }) => comboList)
  tick(2, fourth)
  tick(2, fourth)
  tick(1, third)
  tick(0, first)
  tick(0, second)
  expect(chosen).toEqual([second, third, undefined, undefined])
  quote()
  lastCity.write({ cityName: '济南市', cityCode: '370100' })
  const board = runPage(useFastQuotes)
  await ended(board)
  expect(board.cards.map(({ name, state }) => [name, state])).toEqual([
    ['平安', 'quoted'],
    ['人保', 'quoted'],
  ])
  const [body] = sentTo('/fastQuote')
  expect(body).toMatchObject({ comboId: second.id, cityCode: '130100', carInfo: { licenseNo: '冀A12345' } })
  expect(Object.keys(body)).toHaveLength(8)
})

describe('the history of an order', () => {
  async function openHistory() {
    const { cards } = await openBoard(chosen(9801), chosen(refusing))
    carQuote.row.write(cards[0].quote!)
    navigateTo('/pages/shie/order/details/details')
    const history = runPage(useOrderHistory)
    await vi.waitFor(() => expect(history.quotes.state).toBe('ready'))
    return { history, quote: () => history.quotes.rows.find(({ supplierId }) => supplierId === 9801)! }
  }

  it('shows what became of a withdrawal whose reply was lost', async () => {
    const { history, quote } = await openHistory()
    demo.answer('/shie/api/repeal', 'lost', 1)
    await history.takeBack(quote())
    expect(quote()).toMatchObject({ status: -1, remark: '业务员已撤回' })
  })

  it('goes on with a quote of an insurer that is known', async () => {
    const { history, quote } = await openHistory()
    carSettings.insurers.write([])
    await history.underwrite(quote())
    expect(lastTold()).toBe('保单已失效')
    carSettings.insurers.write(configs)
    history.underwrite(quote())
    expect(topPage.value).toMatchObject({ route: detailPage, query: { state: '1' } })
    expect(carQuote.row.read()).toMatchObject({ priceItemId: quote().priceItemId })
  })

  it('shows whose car the prices of one insurer are for', async () => {
    const { history, quote } = await openHistory()
    carQuote.row.write({ licenseNo: '冀B00000' } as QuoteRow)
    history.openHistory(quote())
    const { header, quotes } = runPage(usePriceHistory)
    expect(header.value).toEqual({ plate: '冀A12345', applicant: '陈志强' })
    await vi.waitFor(() => expect(quotes.rows.map(({ supplierId }) => supplierId)).toEqual([9801]))
  })

  it('names no price where none was quoted', () => {
    const { figures } = summaryOf({ supplierName: '中华联合', totalPremium: undefined } as QuoteRow)
    expect(figures?.[0].value).toBe('--')
  })

  it('has nothing to tell without an order', () => {
    navigateTo('/pages/shie/order/details/details')
    expect(runPage(useOrderHistory).quotes.state).toBe('unasked')
  })
})
