import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { underNotice } from '@/components/underNotice'
import { useOrderPhotos } from '@/components/shie/useOrderPhotos'
import { isEmail, isPhone } from '@/domain/shie/invoice'
import { coverRows, partyFacts, premiumFacts, vehicleFacts, type LineFact } from '@/domain/shie/orderDetail'
import { addPlace, type PhotoChange } from '@/domain/shie/photos'
import type { InsurerConfig } from '@/domain/shie/settings'
import { carQuote, carSettings } from '@/handover'
import { navigateBack, navigateTo, pressBack, topPage } from '@/navigator'
import { usePayment } from '@/pages/shie/payment/payment'
import { useOrderDetail } from '@/pages/shie/underdetails/underdetails'
import { useCustomClause } from '@/pages/shie/underwriting/contributing'
import { useUnderwriting } from '@/pages/shie/underwriting/underwriting'
import { takePictures } from '@/platform/camera'
import { prompts, showWaiting } from '@/prompts'
import type { Demo } from '../demo'
import { rowOf } from '../demo/cars/quoted'
import { dictionary, insurerConfigs } from '../demo/cars/settings'
import { runPage, sentTo, signIn, startApp } from './app'

vi.mock('@/platform/camera', () => ({ takePictures: vi.fn() }))
vi.mock('@/platform/picture', () => ({ readBase64: async (photo: string) => `content of ${photo}` }))
const openDialog = vi.hoisted(() => vi.fn())
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
const told = () => openDialog.mock.calls.map(([{ text }]) => text)

const underwritingPage = '/pages/shie/underwriting/underwriting'
const paymentPage = '/pages/shie/payment/payment'
const orderList = '/pages/shie/order/order'

let demo: Demo
beforeEach(async () => {
  openDialog.mockReset().mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
  carSettings.dictionary.write(dictionary as never)
  carSettings.insurers.write(insurerConfigs as InsurerConfig[])
  let taken = 0
  vi.mocked(takePictures).mockImplementation(async () => [{ path: `photo ${++taken}`, size: 9 }])
})

const settled = () => vi.waitFor(() => expect(topPage.value!.overlay.shown).toBe(false))

/** The first quote with that status, as the page before leaves it. */
function leaveOrder(status: number) {
  const quote = demo.carQuotes.find((quote) => quote.status === status)!
  carQuote.row.write(rowOf(quote))
  return quote
}

describe('the detail of an order', () => {
  async function openDetail(query: string) {
    navigateTo(`/pages/shie/underdetails/underdetails?${query}`)
    const detail = runPage(useOrderDetail)
    await settled()
    return detail
  }

  it('leads to underwriting with all that names the order', async () => {
    const { id, orderId, configId } = leaveOrder(2)
    const { step } = await openDetail('state=1')
    expect(step.text).toBe('申请核保')
    step.run()
    const ids = { priceItemId: id, orderId, configId: String(configId), supplierId: '9801' }
    expect(topPage.value).toMatchObject({ route: underwritingPage, query: ids })
  })

  it('offers nothing for a car that the insurer refuses, also with its other account, if it is asked to check', async () => {
    const strict = insurerConfigs.find(({ companyCode }) => companyCode === 9804)!
    const quote = leaveOrder(2)
    quote.configId = strict.accountInfoList[1].apiConfigId
    quote.factors = [{ extKey: 'claimTimes', extName: '出险次数', extValue: '3' }]
    expect((await openDetail('state=1&type=1')).isDeclined.value).toBe(true)
    expect((await openDetail('state=1&type=0')).isDeclined.value).toBe(false)
    carSettings.insurers.write([])
    expect((await openDetail('state=1&type=1')).isDeclined.value).toBe(false)
  })

  it('can be asked for again', async () => {
    const { orderId } = leaveOrder(2)
    demo.answer('/orderDetail/:id', 'refused', 1)
    const { state, order, load } = await openDetail('state=1')
    expect([state.value, told()]).toEqual(['failed', ['服务拒绝了这次请求']])
    await load()
    expect([state.value, order.value.orderId]).toEqual(['ready', orderId])
  })

  test('what may not fit its line can be read whole', () => {
    const opened = (facts: LineFact[]) => facts.filter(({ whole }) => whole).map(({ whole }) => whole)
    const car = { frameNo: 'LSVAA2180N2', engineNo: 'EA16307112', carPrice: 12345678901, seats: 0 }
    expect(opened(vehicleFacts(car, []))).toEqual(['车架号'])
    expect(vehicleFacts(car, [])).toContainEqual(expect.objectContaining({ caption: '座位数', value: '--' }))

    const party = (address: string) => partyFacts({ ownerInfo: { address } as never })[0].facts
    expect([12, 13].map((length) => opened(party('路'.repeat(length))))).toEqual([[], ['详细地址']])

    const slips = (ciSlipNo: string, biSlipNo?: string) =>
      premiumFacts({ ciSlipNo, biSlipNo, biPremium: 1 }).map(opened)
    expect(slips('C'.repeat(14))).toEqual([[]])
    expect(slips('C'.repeat(15), 'B')).toEqual([['交强投保单号'], ['商业投保单号']])
  })

  test('a service is counted, and so are the copies of other products', () => {
    const cover = { coverageName: '道路救援', insuredPremium: 0 }
    const plan = { planName: '驾乘意外险', insuredNum: 2, insuredPremium: 99 }
    const order = { coverageList: [{ ...cover, serviceNum: 2 }, cover], productPlanList: [plan] }
    expect(coverRows(order).map(([, amount, premium]) => [amount, premium])).toEqual([
      ['2次', '--'],
      ['--', '--'],
      ['2份', '99'],
    ])
  })
})

describe('the photos of an order', () => {
  async function openPhotos() {
    const quote = leaveOrder(2)
    quote.photos = { 3: ['old licence'], 24: ['old portrait'], 12: ['plate', 'another plate'] }
    navigateTo(underwritingPage)
    const photos = runPage(useOrderPhotos)
    await photos.open(quote.orderId)
    const place = (type: string) =>
      photos.groups.value.flatMap((group) => group.photos).find((own) => own.type === type)!
    return { quote, photos, place }
  }

  it('stand in their places, those of other kinds in a group of their own', async () => {
    const { photos, place } = await openPhotos()
    expect(place('3')).toMatchObject({ name: '正本', photo: 'old licence' })
    expect(photos.groups.value).toHaveLength(6)
    expect(photos.groups.value[5].photos).toMatchObject([{ name: '铭牌', photo: 'plate' }, { photo: 'another plate' }])
    await photos.open(demo.carQuotes.at(-1)!.orderId)
    expect(photos.groups.value).toHaveLength(5)
    expect(place('3').photo).toBeUndefined()
  })

  it('go to the platform with what has become of them, and only once', async () => {
    const { quote, photos, place } = await openPhotos()
    photos.remove(place('3'))
    await photos.choose(place('3'))
    photos.remove(place('24'))
    await photos.choose(place('4'))
    photos.remove(place('4'))
    await photos.choose(addPlace(photos.groups.value, '13', '发动机舱'))
    expect(await photos.send('')).toBe(true)
    expect(sentTo('/uploadImgs')).toEqual([
      {
        orderId: quote.orderId,
        data: [
          { kindType: '3', status: '2', imgId: '3-0', imgBase64: 'content of photo 1' },
          { kindType: '24', status: '3', imgId: '24-0' },
          { kindType: '13', status: '1', imgId: '', imgBase64: 'content of photo 3' },
        ],
      },
    ])
    expect(place('13')).toMatchObject({ imgId: '13-0', stored: true })
    await photos.send('')
    expect(sentTo('/uploadImgs')[1].data).toEqual([])
  })

  it.each([
    ['refused', ['服务拒绝了这次请求'], ['4', '24']],
    ['lost', [], ['4']],
  ] as const)('stay when the reply is %s, and are there once when sent again', async (answer, words, again) => {
    const { quote, photos, place } = await openPhotos()
    photos.remove(place('24'))
    await photos.choose(place('4'))
    demo.answer('/uploadImgs', answer, 1)
    expect(await photos.send('')).toBe(false)
    expect([place('4').photo, told()]).toEqual(['photo 1', words])
    expect(await photos.send('')).toBe(true)
    expect(quote.photos[4]).toHaveLength(1)
    const [, { data }] = sentTo('/uploadImgs') as { data: PhotoChange[] }[]
    expect(data.map(({ kindType }) => kindType)).toEqual(again)
  })
})

describe('underwriting', () => {
  async function openUnderwriting() {
    const quote = leaveOrder(2)
    const { id: priceItemId, orderId, configId } = quote
    navigateTo(underwritingPage, { priceItemId, orderId, configId: String(configId), supplierId: '9801' })
    const unit = runPage(useUnderwriting)
    await settled()
    return { quote, unit }
  }
  const codes = (clauses: { clauseCode: string }[]) => clauses.map(({ clauseCode }) => clauseCode)

  it('takes the photos first, then the order, once for a double tap, and leads to the payment', async () => {
    const { quote, unit } = await openUnderwriting()
    demo.answer('/uploadImgs', 'refused', 1)
    await unit.submit()
    expect([sentTo('/submitUnderWrite'), told()]).toEqual([[], ['服务拒绝了这次请求']])

    await Promise.all([unit.submit(), unit.submit()])
    expect(sentTo('/submitUnderWrite')).toMatchObject([
      { priceItemId: quote.id, insSpecialClause: [{ clauseCode: 'TY001', checked: true }, { clauseCode: 'TY002' }] },
    ])
    expect([quote.status, topPage.value!.route]).toEqual([23, paymentPage])
  })

  it('agrees once on what the platform proposes, also when the agent goes on before that is known', async () => {
    const { id: priceItemId, orderId } = leaveOrder(2)
    navigateTo(underwritingPage, { priceItemId, orderId })
    await runPage(useUnderwriting).submit()
    expect(codes(sentTo('/submitUnderWrite')[0].insSpecialClause)).toEqual(['TY001', 'TY002'])
  })

  it('keeps the clauses that the platform proposes when their reply got lost, or asks', async () => {
    demo.answer('/special', 'lost', 1)
    const { unit } = await openUnderwriting()
    await unit.submit()
    expect(codes(sentTo('/submitUnderWrite')[0].insSpecialClause)).toEqual(['TY001', 'TY002'])

    demo.answer('/special', 'lost', 2)
    const { unit: other } = await openUnderwriting()
    openDialog.mockResolvedValue(false)
    await other.submit()
    expect(sentTo('/submitUnderWrite')).toHaveLength(1)
  })

  it('keeps nobody waiting who has left', async () => {
    navigateTo(orderList)
    navigateTo(underwritingPage)
    let reply = () => {}
    const work = underNotice('核保中', new Promise<void>((resolve) => (reply = resolve)))
    expect(prompts.waiting).toBe('核保中')
    navigateBack()
    expect(prompts.waiting).toBe('')
    showWaiting('撤回中')
    reply()
    await work
    expect(prompts.waiting).toBe('撤回中')
  })

  it.each(['lost', 'refused', 'http500'] as const)('leads to the orders when the reply is %s', async (kind) => {
    const { unit } = await openUnderwriting()
    demo.answer('/submitUnderWrite', kind, 1)
    await unit.submit()
    expect([told(), topPage.value!.route]).toEqual([[expect.stringMatching(/./)], orderList])
  })

  it('is left with new photos only knowingly, and without a word once they are sent', async () => {
    const { unit } = await openUnderwriting()
    await unit.photos.choose(unit.photos.groups.value[0].photos[0])
    openDialog.mockResolvedValue(false)
    pressBack()
    expect([told(), topPage.value!.route]).toEqual([['离开后，未提交的影像将丢失。'], underwritingPage])
    await unit.photos.send('')
    pressBack()
    expect(topPage.value?.route).not.toBe(underwritingPage)
  })

  it('sends the invoice data that its kind asks for, and no others', async () => {
    const { unit } = await openUnderwriting()
    const { invoice, submit } = unit
    invoice.invoiceType = '02'
    Object.assign(invoice, { email: 'a@norvane.example', identifyNumber: '911', registerPhone: '12' })
    await submit()
    expect([sentTo('/uploadImgs'), told()]).toEqual([[], ['请填写正确的必填项']])
    invoice.invoiceType = '01'
    await submit()
    const [{ invoiceInfo }] = sentTo('/submitUnderWrite')
    expect(invoiceInfo).toMatchObject({ invoiceType: '01', email: 'a@norvane.example', identifyNumber: '' })
  })

  it('agrees on what is ticked when it is confirmed, and on what the agent writes', async () => {
    const { quote, unit } = await openUnderwriting()
    const { clauses, agreed, agree, submit } = unit
    clauses.value[0].autoFlag = '0'
    expect(codes(agreed.value)).toEqual(['TY001', 'TY002'])

    navigateTo('/pages/shie/underwriting/contributing')
    const { clause, confirm } = runPage(useCustomClause)
    Object.assign(clause, { clauseCode: 'ZD1', clauseTitle: '指定驾驶人', insType: '商业险' })
    await confirm()
    expect(topPage.value!.route).not.toBe(underwritingPage)
    clause.clauseType = '可选特约'
    await confirm()
    agree()
    expect(codes(agreed.value)).toEqual(['TY002'])
    clauses.value.at(-1)!.autoFlag = '1'
    agree()
    await submit()
    expect(codes(sentTo('/submitUnderWrite')[0].insSpecialClause)).toEqual(['TY002', 'ZD1'])
    expect([quote.status, topPage.value!.route]).toEqual([22, orderList])
  })
})

test.each([
  [isPhone, ['010-12345678', '(010)12345678', '12345678901', '12345', '0311-1234567-12'], ['010-1234', '22345678901']],
  [isEmail, ['an@norvane.example', '发到an@norvane.example谢谢'], ['an@n.example', 'norvane.example']],
])('%o tells right from wrong', (isRight, right, wrong) => {
  expect([...right, ...wrong].filter(isRight)).toEqual(right)
})

describe('the payment poster', () => {
  async function openPayment() {
    navigateTo(paymentPage)
    const payment = runPage(usePayment)
    await vi.waitFor(() => expect(payment.code.value || payment.state.value).not.toBe('loading'))
    return payment
  }

  it('asks again for a code that did not come, and the customer pays behind it', async () => {
    const quote = leaveOrder(23)
    demo.answer('/createPayInfo', 'lost', 1)
    const { code, state, load } = await openPayment()
    expect(state.value).toBe('failed')
    await load()
    expect(sentTo('/createPayInfo')[1]).toEqual({ configId: quote.configId, priceItemId: quote.id })
    const page = code.value.replace('/code.png', '')
    expect(await (await fetch(page)).text()).toContain('确认支付')
    await fetch(page, { method: 'POST' })
    expect(quote.status).toBe(24)
  })

  it('lists premiums that add up to the total, also with other products', async () => {
    const premiums = { ciPremium: 855, carShipTax: 300, biPremium: 2238.49 }
    const row = { ...rowOf(leaveOrder(23)), ...premiums }
    const others = async (totalPremium: number) => {
      carQuote.row.write({ ...row, totalPremium })
      return (await openPayment()).facts.find(({ caption }) => caption === '非车险')?.value
    }
    expect(await others(3593.29)).toBe('199.80元')
    expect(await others(3393.49)).toBeUndefined()
  })

  it('names the account wherever it stands, and is left for the orders', async () => {
    carQuote.row.write({ ...rowOf(leaveOrder(23)), configId: '', defaultAccountInfo: { apiConfigId: 7 } } as never)
    await openPayment()
    expect(sentTo('/createPayInfo')).toMatchObject([{ configId: 7 }])
    pressBack()
    expect(topPage.value!.route).toBe(orderList)
  })
})
