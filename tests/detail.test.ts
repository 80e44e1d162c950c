import { beforeEach, describe, expect, test, vi } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import FoldGroup from '@/components/FoldGroup.vue'
import FoldSection from '@/components/FoldSection.vue'
import { productRules } from '@/domain/productRules'
import type { Product, RiskItem, TrialReply } from '@/domain/trial/product'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { prompts, tell } from '@/prompts'
import { pages } from '@/pages'
import { useDetail } from '@/pages/product/detail'
import { usePersonalPlan } from '@/pages/threeP/prospectus/index'
import { storage } from '@/storage'
import { runPage, signIn, startApp } from './app'

const { openDialog, shareLink } = vi.hoisted(() => ({ openDialog: vi.fn(), shareLink: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/platform/share', () => ({ prepareCard: async (card: object) => () => shareLink(card) }))

const detail = '/pages/product/detail'
const general = '/pages/product/insureInfo'
const webNotice = '/pages/inform/informWV'
const questioned = 'b7ac38a5b5344d3ebeee4e851df1bc92'

/** Trials wait until the test answers them. */
let trials: { asked: Record<string, unknown>; answer: (reply: object | 'lost') => Promise<unknown> }[]
let record: Partial<Product>

const passed = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  openDialog.mockReset().mockResolvedValue(true)
  shareLink.mockReset()
  trials = []
  record = { prodName: '金生', healthType: '1' }
  await signIn(startApp())
  vi.mocked(fetch).mockImplementation(async (address, init) => {
    const path = String(address).split('/').at(-1)
    if (path === 'questionnaireId') return Response.json({ code: 200, data: { redirectPage: 'https://a.cn/q' } })
    if (path === 'productDetailsInit') {
      const id = new URLSearchParams(String(init!.body)).get('productId')
      return Response.json(
        record.id === 'gone' ? { code: 400, message: '已下架' } : { code: 200, data: { id, ...record } },
      )
    }
    return new Promise((resolve, reject) => {
      const answer = (reply: object | 'lost') => {
        if (reply === 'lost') reject(new TypeError('offline'))
        else resolve(Response.json(reply))
        return passed(0)
      }
      trials.push({ asked: JSON.parse(String(init!.body)), answer })
    })
  })
})

function priced(computeResult: number, risk: Partial<RiskItem> = {}, more: Partial<TrialReply> = {}) {
  const mainRisk = { riskName: '金生', parameterList: [], ...risk }
  const productRateVO = { mainRisk, additionalRiskList: [], computeResult, minBirthday: '1970-01-31 00:00:00' }
  return { code: 200, data: { productRateVO, ...more } }
}

async function open(product: Partial<Product> = {}) {
  Object.assign(record, product)
  navigateTo(`${detail}?id=${record.id ?? '1'}`)
  const unit = runPage(useDetail)
  await passed(300)
  return unit
}

/** The page after a first price of 100 and a later one of 200. */
async function openPriced(product: Partial<Product> = {}, risk: Partial<RiskItem> = {}) {
  const unit = await open(product)
  await trials[0].answer(priced(100, risk))
  unit.price.ask()
  await passed(300)
  await trials[1].answer(priced(200, risk))
  return unit
}

const told = () => openDialog.mock.calls.map(([{ text }]) => text)
const stored = (key: string) => storage.read<Product>(key)
const address = () => topPage.value!.route + (topPage.value!.query.id ? `?id=${topPage.value!.query.id}` : '')

describe('opening', () => {
  test.each([
    [{}, { productId: '1' }],
    [{ initDate: '1990-01-01' }, { productId: '1', birthday: '1990-01-01' }],
  ])('a product with %o first asks for the price of the defaults', async (product, asked) => {
    const { state } = await open(product)
    expect([topPage.value!.bar.title, state.value]).toEqual(['金生', 'loading'])
    expect(trials.map((trial) => trial.asked)).toEqual([asked])
    await trials[0].answer(priced(100))
    expect(state.value).toBe('ready')
  })

  test.each<[string, object | 'lost', string]>([
    ['refused', { code: 300, message: '暂停销售' }, '暂停销售'],
    ['lost', 'lost', '网络连接失败，请检查网络'],
    ['without a price', { code: 200, data: {} }, '保费试算失败，请重试'],
  ])('shows a product whose first price is %s, which is asked for again as it was', async (_, answer, reason) => {
    const { state, product, price, handoff } = await open({ initDate: '1990-01-01' })
    await trials[0].answer(answer)
    expect([state.value, product.mainRisk, prompts.toast]).toEqual(['ready', undefined, reason])
    prompts.toast = ''
    handoff.insure()
    expect([prompts.toast, address()]).toEqual([reason, `${detail}?id=1`])

    price.repeat()
    await passed(0)
    expect(trials[1].asked).toEqual(trials[0].asked)
    await trials[1].answer(priced(100))
    handoff.insure()
    expect([address(), stored('productInfo1')!.computeResult]).toEqual([general, 100])
  })

  test('tells why there is no such product, and can look again', async () => {
    const { state, load } = await open({ id: 'gone' })
    expect([state.value, prompts.toast, trials.length]).toEqual(['failed', '已下架', 0])
    await passed(500)
    expect(topPage.value!.overlay.shown).toBe(false)

    record = { prodName: '金生' }
    load()
    await passed(0)
    await trials[0].answer(priced(100))
    expect([state.value, topPage.value!.bar.title]).toEqual(['ready', '金生'])
  })
})

describe('a later trial', () => {
  const monthly = {
    parameterList: [{ id: 'f', name: '', type: 9, optionList: [{ id: 'm', name: '1-月交', checked: 1 }] }],
  }

  test('is sent once for changes that follow one another closely, as the product is by then', async () => {
    const { product, price } = await open()
    await trials[0].answer(priced(100, { amountType: 1, amount: 10, minAmount: 10, rangeAmountMultiple: 10 }))
    product.mainRisk!.amount = '20'
    price.ask()
    await passed(200)
    price.ask()
    product.mainRisk!.amount = '30'
    await passed(300)
    expect(trials.slice(1).map(({ asked }) => (asked.mainRisk as RiskItem).amount)).toEqual(['30'])
  })

  test('puts a wrong amount right and says so, before the application opens', async () => {
    const { product, price, handoff } = await open()
    const risk = { amountType: 1, amount: 10, minAmount: 10, rangeAmountMultiple: 10 }
    await trials[0].answer(priced(100, risk))
    product.mainRisk!.amount = '5'
    price.ask()
    handoff.insure()
    await passed(300)
    expect((trials[1].asked.mainRisk as RiskItem).amount).toBe(10)
    await trials[1].answer(priced(100, risk))
    expect([prompts.toast, address()]).toEqual(['金生不得少于10', `${detail}?id=1`])
    handoff.insure()
    expect(address()).toBe(general)
  })

  test('tells the instalments when the payment frequency has just become monthly, and only here', async () => {
    const { price } = await open()
    await trials[0].answer(priced(100, monthly))
    price.ask(7)
    await passed(300)
    await trials[1].answer(priced(110, monthly))
    price.ask('9')
    price.ask()
    await passed(300)
    await trials[2].answer(priced(120, monthly))

    // The agent enters the premium, which buys a cover.
    price.ask('9')
    await passed(300)
    await trials[3].answer(priced(9000, { ...monthly, countName: '保费', amount: 100, premium: 9000 }))

    price.ask('9')
    navigateBack()
    await passed(300)
    await trials[4].answer(priced(130, monthly))
    await tell('later')
    expect(told()).toEqual(['本次险种分12期，每期120元。', '本次险种分12期，每期100.00元。', 'later'])
  })

  test('that fails once the agent has gone back says nothing', async () => {
    const { price } = await openPriced()
    price.ask()
    await passed(300)
    navigateBack()
    await trials[2].answer('lost')
    expect(prompts.toast).toBe('')
  })

  test.each([
    ['what can not be sold', priced(200, {}, { validateMsg: '超过年龄' }), '超过年龄'],
    ['a refusal', { code: 500 }, '系统异常，请联系管理员。'],
  ])('%s stops the sale until a price without objection comes', async (_, reply, text) => {
    const { price, handoff } = await openPriced()
    storage.set('informData', 'unfinished')
    price.ask()
    await passed(300)
    await trials[2].answer(reply)
    expect(prompts.toast).toBe(text)

    prompts.toast = ''
    handoff.insure()
    expect([prompts.toast, address(), storage.get('informData')]).toEqual([text, `${detail}?id=1`, 'unfinished'])
    expect(stored('productInfo1')).toBeUndefined()

    price.ask()
    await passed(300)
    await trials[3].answer(priced(200))
    handoff.insure()
    expect([address(), storage.get('informData')]).toEqual([general, ''])
  })
})

describe('the application', () => {
  test.each([
    ['1', general],
    [
      'a640229207704a27956391f7025efc16',
      '/pages/product/a640229207704a27956391f7025efc16?id=a640229207704a27956391f7025efc16',
    ],
  ])('of product %s starts from the last price', async (id, page) => {
    const { handoff } = await openPriced({ id, bannerImageUrl: '/a.png' })
    handoff.insure()
    expect(address()).toBe(page)
    expect(stored('productInfo')).toMatchObject({ id, computeResult: 200, minBirthday: '1970/01/31 00:00:00' })
    expect(stored('productInfo1')).toMatchObject({
      computeResult: 200,
      minBirthday: '1970/01/31 00:00:00',
      mainIndex: 0,
      bannerList: [{ imgUrl: expect.stringContaining('/2.0/a.png'), type: 'img' }],
    })
  })

  test('waits for the price of what was just changed, which may stop it', async () => {
    const { price, handoff } = await openPriced({ id: 'a640229207704a27956391f7025efc16' })
    price.ask()
    handoff.insure()
    await passed(300)
    await trials[2].answer(priced(300, {}, { validateMsg: '超过年龄' }))
    expect([topPage.value!.route, prompts.toast, stored('productInfo1')]).toEqual([detail, '超过年龄', undefined])

    price.ask()
    handoff.insure()
    await passed(300)
    await trials[3].answer(priced(400))
    expect(stored('productInfo1')!.computeResult).toBe(400)

    navigateBack()
    price.ask()
    handoff.insure()
    navigateBack()
    await passed(300)
    await trials[4].answer(priced(500))
    expect(stored('productInfo1')!.computeResult).toBe(400)
  })

  test('has a page for every product with a form of its own', () => {
    const forms = Object.values(productRules).flatMap(({ application }) => application?.page ?? [])
    expect(forms.filter((page) => !pages[page])).toEqual([])
  })

  const notice = { healthNotice: '<p>高血压</p>' }
  test.each([
    ['a notice of the app’s own', { ...notice, healthType: '1' }, false],
    ['a notice', { ...notice, healthType: '0' }, true],
    ['a web notice', { outerLink: 'https://a.cn', healthType: 2 }, true],
    ['no notice', { healthType: '2' }, false],
    ['a form of its own', { ...notice, healthType: '2', id: 'b5752430a97649eea43a1ed51c522a64' }, false],
  ])('of a product with %s', async (_, product, asks) => {
    const { handoff } = await openPriced(product)
    handoff.insure()
    expect([handoff.noticeShown.value, topPage.value!.route === detail]).toEqual([asks, asks])
  })

  const choice = (option: string) => ({
    parameterList: [
      { id: '54f5d7474f2e44ff8bdaa29e6fc8baf9', name: '', type: 0, optionList: [{ id: option, name: '', checked: 1 }] },
    ],
  })
  test.each([
    ['1', { healthType: '2' }, {}, webNotice, 'https://a.cn/n'],
    ['1', { healthType: '3' }, {}, `${detail}?id=1`, ''],
    [questioned, {}, choice('2e1201f73cd046cf8a650cb459083774'), webNotice, 'https://a.cn/q'],
    [questioned, {}, {}, webNotice, 'https://a.cn/q'],
    [questioned, {}, choice('family'), `${detail}?id=${questioned}`, ''],
  ])('of product %s with %o goes on after a concern', async (id, product, risk, page, informUrl) => {
    const { handoff } = await openPriced(
      { ...notice, healthType: '2', outerLink: 'https://a.cn/n', id, ...product },
      risk,
    )
    handoff.insure()
    handoff.confirmNotice()
    await passed(0)
    expect([address(), storage.get('informUrl'), handoff.noticeShown.value]).toEqual([page, informUrl, false])
    // A form that the insurer's notice opens finds the last price.
    expect(stored('productInfo1')!.computeResult).toBe(200)
  })

  test.each([
    ['1', general],
    [
      '19196c4de9f348bdaea9fa256c043829',
      '/pages/product/19196c4de9f348bdaea9fa256c043829?id=19196c4de9f348bdaea9fa256c043829',
    ],
  ])('of product %s goes on without a concern', async (id, page) => {
    const { handoff } = await openPriced({ ...notice, healthType: '2', id })
    handoff.insure()
    handoff.denyNotice()
    expect([address(), stored('productInfo1')!.computeResult]).toEqual([page, 200])
  })

  test('waits for the purchase tip of an insurer, which stays', async () => {
    const { handoff, price } = await openPriced({ insOrganCodeId: 8091 })
    price.ask()
    // A double tap.
    handoff.insure()
    handoff.insure()
    await passed(300)
    await trials[2].answer(priced(300))
    expect([handoff.tipShown.value, topPage.value!.route, stored('productInfo1')]).toEqual([true, detail, undefined])
    for (let times = 0; times < 2; times++) {
      handoff.insure()
      expect(address()).toBe(general)
      navigateBack()
      expect(handoff.tipShown.value).toBe(true)
    }
  })
})

test('a plan that begins with the product knows its insurer, whose rules hold there too', async () => {
  const { openPlan } = await openPriced({ insOrganCodeId: 8001 })
  openPlan()
  const { plan } = runPage(usePersonalPlan)
  await passed(0)
  await trials.at(-1)!.answer(priced(300))
  expect(plan.entries[0].product).toMatchObject({ id: '1', prodName: '金生', insOrganCodeId: '8001' })
})

describe('sharing', () => {
  /** Taps the button, if there is one, answers the dialog and lets everything happen that follows. */
  async function share(answer: boolean) {
    openDialog.mockResolvedValueOnce(answer)
    const { bar, onBarButton } = topPage.value!
    bar.buttons.forEach(({ kind }, index) => onBarButton.run(index, kind))
    await tell('later')
  }

  test('sends the hosted page once the agent agrees', async () => {
    await open({ shareImageUrl: '/s.png' })
    await share(false)
    expect([prompts.toast, shareLink.mock.calls]).toEqual(['已取消', []])

    await share(true)
    expect(shareLink.mock.calls).toEqual([
      [
        {
          href: expect.stringMatching(/\/app\/index\.html\?channelToken=[\w-]+#\/pages\/product\/detail\?id=1$/),
          title: '金生请您投保',
          summary: expect.stringContaining('工号：80010268'),
          imageUrl: expect.stringContaining('/2.0/s.png'),
        },
      ],
    ])
  })

  test.each([{ isShare: '1' }, { id: 'gone' }])('is not offered for %o', async (product) => {
    await open(product)
    await share(true)
    expect(told()).toEqual(['later'])
  })
})

describe('collapsible sections', () => {
  function mount(accordion: boolean) {
    const section = (title: string, disabled = false) => h(FoldSection, { title, disabled }, () => title)
    const sections = () => [section('a'), section('b'), section('c', true)]
    const root = document.createElement('div')
    createApp({ render: () => h(FoldGroup, { accordion }, sections) }).mount(root)
    const titles = [...root.querySelectorAll('button')]
    return async (index: number) => {
      titles[index].click()
      await nextTick()
      return titles.map((title) => title.getAttribute('aria-expanded'))
    }
  }

  test('open and close one by one, in an accordion one at a time, and never without a body', async () => {
    const tap = mount(false)
    expect(await tap(0)).toEqual(['true', 'false', 'false'])
    expect(await tap(1)).toEqual(['true', 'true', 'false'])
    expect(await tap(0)).toEqual(['false', 'true', 'false'])
    expect(await tap(2)).toEqual(['false', 'true', 'false'])

    const tapAccordion = mount(true)
    await tapAccordion(0)
    expect(await tapAccordion(1)).toEqual(['false', 'true', 'false'])
    expect(await tapAccordion(1)).toEqual(['false', 'false', 'false'])
  })
})
