import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { createApp, h, nextTick, reactive } from 'vue'
import PhotosByKind from '@/components/directCars/PhotosByKind.vue'
import { useOffer } from '@/components/directCars/offer/useOffer'
import { issueFault } from '@/domain/directCars/payable'
import { photosByKind, type PhotoKind } from '@/domain/directCars/photos'
import { gatewayPhotos, usualPhotos } from '@/domain/directCars/codes'
import { policyCovers } from '@/domain/directCars/policy'
import { policySummary } from '@/domain/directCars/policyList'
import { beginDirectQuote, directQuote, webUrl } from '@/handover'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { pageKey } from '@/page'
import { useUnderwriting } from '@/pages/index/insurer_1'
import { usePolicyAddress } from '@/pages/index/tsCollectAddress'
import { useCarPayment } from '@/pages/index/tsCarInfo'
import { useCarPhotos } from '@/pages/mine/carPhotos'
import { useCarPolicy } from '@/pages/mine/single_details'
import { usePolicyList } from '@/pages/mine/single_list'
import { prompts } from '@/prompts'
import { shareLink, sharePicture, shareQrCode } from '@/sharing'
import type { Demo } from '../demo'
import type { DirectOffer } from '../demo/cars/direct/offers'
import { policyOf } from '../demo/cars/direct/policies'
import { rowsOf } from '../demo/store'
import { runPage, settled, signIn, startApp } from './app'

vi.mock('@/sharing', () => ({
  shareLink: vi.fn(async () => true),
  shareQrCode: vi.fn(async () => true),
  sharePicture: vi.fn(async () => true),
}))
const openDialog = vi.hoisted(() => vi.fn())
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
const told = () => openDialog.mock.calls.map(([{ text }]) => text)

let demo: Demo
beforeEach(async () => {
  vi.clearAllMocks()
  openDialog.mockReset().mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
})

const route = () => topPage.value?.route
const requested = (path: string) =>
  vi.mocked(fetch).mock.calls.filter(([address]) => new URL(String(address)).pathname.endsWith(path))
const bodyOf = ([, init]: Parameters<typeof fetch>) => String(init!.body)

/** What is still being typed: a tap need not leave the field. */
function typing(enter: () => unknown) {
  const field = document.body.appendChild(document.createElement('input'))
  field.onblur = () => void enter()
  field.focus()
}

const own = () => rowsOf(demo.directOffers, demo.agents[0])

/** A policy as its insurer has left it. */
function policy(channelCode: string, policyState = '2', submitStatus = '1', change: Partial<DirectOffer> = {}) {
  const offer = own().find(({ record, policyState }) => policyState && record.channelInfo.channelCode === channelCode)!
  Object.assign(offer, { policyState, ...change })
  offer.record.carRiskInfos.submitStatus = submitStatus
  return offer
}

async function open({ id }: DirectOffer) {
  navigateTo('/pages/mine/single_details', { id })
  const unit = runPage(useCarPolicy)
  await vi.waitFor(() => expect(unit.policy.value).toBeDefined())
  await settled()
  const names = () => unit.steps.value.map(({ text }) => text)
  const press = async (name: string) => unit.steps.value.find(({ text }) => text === name)!.run()
  return { ...unit, names, press }
}

describe('the list of policies', () => {
  it('follows the filter whose rows are shown, and refuses half a span of days', async () => {
    navigateTo('/pages/mine/single_list')
    const { policies, filter, applyFilter, open } = runPage(usePolicyList)
    await vi.waitFor(() => expect(policies.state).toBe('ready'))
    const all = own().filter(({ policyState }) => policyState).length
    expect([policies.total, policies.rows.length]).toEqual([all, 10])

    Object.assign(filter, { policyState: '5', startDate: '2020-01-01' })
    applyFilter()
    expect(prompts.toast).toBe('请选择结束时间')
    await policies.next()
    expect(policies.rows).toHaveLength(all)

    filter.endDate = '2199-01-01'
    const { licenseNo } = own().find(({ policyState }) => policyState === '5')!.record.carInfo
    typing(() => (filter.licenseNo = licenseNo!))
    applyFilter()
    await vi.waitFor(() => expect(policies.total).toBe(1))
    expect(filter.licenseNo).toBe(licenseNo)
    const [row] = policies.rows
    open(row)
    expect(topPage.value).toMatchObject({ route: '/pages/mine/single_details', query: { id: row.id } })
    own().find(({ id }) => id === row.id)!.policyState = undefined
    navigateBack()
    await policies.comeBack()
    expect(policies.rows).toEqual([])
  })

  test.each([
    ['2027-01-03 00:00', '2027-01-02 15:00', '2027-01-02 15:00'],
    [undefined, '2027-01-02 00:00', '2027-01-02 00:00'],
    [undefined, undefined, ''],
  ])('tells when the first cover begins: %s, %s', (startTimeMtpl, startTimeMotor, start) => {
    expect(policySummary({ id: '1', startTimeMtpl, startTimeMotor }, '', '').figures![0].value).toBe(start)
  })
})

describe('what a policy insures', () => {
  it('tells the times of road rescue by their number, and the days of repairs once', () => {
    const rescue = (quantity: string) => ({ kindCode: '051064', quantity, premium: 9 })
    const repairs = { kindCode: '051058', amount: '100', quantity: '30' }
    const extents = (kindList: object[]) => policyCovers({ kindList } as never).map(({ extent }) => extent)
    expect(extents([rescue('13'), repairs])).toEqual(['100元/天(30天)', '13次'])
    expect(extents([rescue('0'), { kindCode: '051051', amount: '7' }])).toEqual(['不投保'])
    expect(extents([repairs])).toEqual(['100元/天(30天)'])
  })

  it('shows files with the kind that they are of, from where each insurer keeps them', () => {
    const file = { id: '1', path: '/html/a/html.png', filePath: '/b.png' }
    const files = [
      { ...file, fileType: 'VehicleCopy' },
      { ...file, fileType: '01-05-02' },
      { ...file, fileType: 'unknown' },
    ]
    const shown = (kinds: typeof usualPhotos) =>
      photosByKind(kinds, files, 'http://web').flatMap(({ name, photos }) =>
        photos.map(({ address }) => [name, address]),
      )
    expect(shown(usualPhotos)).toEqual([['行驶证复印件', 'http://web/a/html.png']])
    expect(shown(gatewayPhotos)).toEqual([['投保业务-新车-购车发票', 'http://web/b.png']])
  })
})

describe('what can be done about a policy', () => {
  const flag = { submitFlag: 'Y' }
  test.each<[channel: string, state: string, judged: string, steps: string, change?: object]>([
    ['4', '2', '1', '去支付 确认支付 取消出单'],
    ['4', '3', '1', '电子保单'],
    ['4', '5', '1', '删除'],
    ['3', '4', '1', '取消出单 删除'],
    ['7', '7', '2', '取消出单 上传影像 状态查询 取消核保', flag],
    ['7', '7', '9', '取消出单 上传影像', { submitFlag: '' }],
    ['9', '1', '9', '取消出单 上传影像'],
    ['14', '1', '2', '取消出单 状态查询 上传影像'],
    ['14', '2', '1', '去支付 取消出单 支付状态查询'],
  ])('depends on insurer %s, state %s and verdict %s', async (channel, state, judged, steps, change) => {
    const { names } = await open(policy(channel, state, judged, change))
    expect(names().join(' ')).toBe(steps)
  })

  it('is withdrawn only if the service agrees', async () => {
    const offer = policy('3')
    const { press } = await open(offer)
    demo.answer('/quote/updatePolicy', 'refused', 1)
    await press('取消出单')
    expect([route(), offer.policyState, told()]).toEqual([
      '/pages/mine/single_details',
      '2',
      expect.arrayContaining([expect.any(String)]),
    ])
    await press('取消出单')
    expect([route() === '/pages/mine/single_details', offer.policyState]).toEqual([false, '5'])
  })

  it('can’t be paid once it is withdrawn, also if the reply was lost', async () => {
    const { press, names } = await open(policy('3'))
    demo.answer('/quote/updatePolicy', 'lost', 1)
    await press('取消出单')
    expect(names()).toEqual(['删除'])
  })

  it('stays on screen after a call without a network; one that may be paid by now doesn’t', async () => {
    const { press, state } = await open(policy('3'))
    const page = topPage.value!
    demo.answer('/selectPolicyInfo', 'lost')
    page.hide()
    page.show()
    expect(page.overlay.shown).toBe(false)
    await settled()
    expect(state.value).toBe('ready')
    await press('去支付')
    navigateBack()
    expect(page.overlay.shown).toBe(true)
    await settled()
    expect(state.value).toBe('failed')
  })

  test.each<[channel: string, city: string, leads: string]>([
    ['6', '130100', '/pages/index/tsCarInfo'],
    ['7', '110100', '/pages/index/tsCarInfo'],
    ['14', '110100', '/pages/index/tsCarInfo'],
    ['3', '130100', '/pages/index/tsCarInfo'],
    ['10', '130100', '/pages/product/webTo'],
    ['7', '130100', '/pages/mine/single_details'],
    ['9', '130100', '/pages/mine/index'],
  ])('is paid as insurer %s in city %s wants it', async (channel, city, leads) => {
    const offer = policy(channel)
    offer.record.carInfo.cityCode = city
    const { press } = await open(offer)
    await press('去支付')
    expect(route()).toBe(leads)
    if (leads.endsWith('tsCarInfo')) expect(directQuote.policy.read()?.policyCar.policyId).toBe(offer.id)
    if (channel === '10') expect(webUrl.read()).toContain(offer.id)
    expect(vi.mocked(shareQrCode).mock.calls.length).toBe(channel === '7' && city !== '110100' ? 1 : 0)
    expect(vi.mocked(shareLink).mock.calls.map(([, { title }]) => title)).toEqual(
      channel === '9' ? ['车险保单支付链接'] : [],
    )
  })

  test.each([
    ['7', '2', '去支付', '/getEproposalUrl/'],
    ['7', '7', '状态查询', '/carUndwrtStatus/'],
    ['7', '2', '确认支付', '/policy/zyPayStatus'],
    ['3', '2', '去支付', '/quote/electronicSignature'],
    ['10', '2', '去支付', '/huahai/payPolicy'],
  ])('is no success without what was asked for: insurer %s, state %s, %s', async (channel, state, step, path) => {
    const { press } = await open(policy(channel, state, state === '2' ? '1' : '2', { submitFlag: 'Y' }))
    openDialog.mockResolvedValueOnce(false)
    const services = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementation(async (address, init) =>
      String(address).includes(path) ? Response.json({ code: 200 }) : services(address, init),
    )
    await press(step)
    expect([...told(), prompts.toast].join()).toContain('系统异常')
    expect([shareQrCode, sharePicture].flatMap((share) => vi.mocked(share).mock.calls)).toEqual([])
  })

  it('is signed on a picture, if not on paper', async () => {
    const { press } = await open(policy('3'))
    openDialog.mockResolvedValueOnce(false)
    await press('去支付')
    expect(vi.mocked(sharePicture).mock.lastCall![1]).toMatch(/^data:image\/png;base64,iVBOR/)
    expect(route()).toBe('/pages/mine/index')
  })

  it('is sent by mail to an address as insurers take it', async () => {
    const { press, mail, sendMail } = await open(policy('4', '3'))
    await press('电子保单')
    expect(mail.value).toEqual({ mobile: expect.stringMatching(/^1/), email: expect.stringContaining('@') })
    typing(() => (mail.value!.email = 'A@norvane.com'))
    await sendMail()
    expect(prompts.toast).toBe('邮箱格式不正确')
    Object.assign(mail.value!, { mobile: '19900000001', email: 'a.b@norvane.com' })
    await sendMail()
    expect(told()).toContain('电子保单已发送至a.b@norvane.com')
    expect(mail.value).toBeUndefined()
  })

  it('changes with what the insurer says meanwhile', async () => {
    const offer = policy('7', '7', '2', { submitFlag: 'Y' })
    const { press, names, policy: shown } = await open(offer)
    offer.record.carRiskInfos.submitStatus = '1'
    await press('状态查询')
    expect([shown.value!.policyRisk.submitStatus, names()]).toEqual(['1', ['取消出单']])
  })
})

describe('the payment', () => {
  /** An offer that nobody has issued a policy for. */
  const offerOf = (channelCode: string) =>
    own().find(({ record, policyState }) => !policyState && record.channelInfo.channelCode === channelCode)!
  function payOffer(channelCode: string) {
    directQuote.offer.write(offerOf(channelCode).record)
    navigateTo('/pages/index/tsCarInfo')
    return runPage(useCarPayment)
  }
  /** Two taps at once are one. Whoever taps again after a refusal needn't wait. */
  async function submit({ payment }: ReturnType<typeof useCarPayment>) {
    payment.submit()
    payment.submit()
    await settled()
  }
  beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout'] }))

  it('issues a policy once, however often it is tried', async () => {
    const unit = payOffer('6')
    expect(Number(unit.payment.premium)).toBeGreaterThan(0)
    unit.car.seatCount = '5座'
    await submit(unit)
    expect([prompts.toast, requested('/insertPolicy')]).toEqual(['座位数只能是数字', []])

    typing(() => (unit.car.seatCount = '7'))
    demo.answer('/quote/payOrder', 'refused', 1)
    await submit(unit)
    expect(route()).toBe('/pages/index/tsCarInfo')
    await submit(unit)
    expect([requested('/insertPolicy').length, requested('/payOrder').length]).toEqual([1, 2])
    expect(JSON.parse(bodyOf(requested('/insertPolicy')[0] as never)).carInfo.seatCount).toBe('7')
    // This insurer's customers pay on its web page, whatever they pay with.
    expect([route(), directQuote.payAddress.read()]).toEqual(['/pages/index/zfWeb', expect.stringContaining('http')])
  })

  it.each([
    ['lost', 2],
    ['500', 1],
    ['http500', 1],
  ] as const)('has the agent look for a policy when the reply is %s', async (answer, times) => {
    const unit = payOffer('6')
    demo.answer('/quote/insertPolicy', answer, 1)
    for (let time = 0; time < times; time++) await submit(unit)
    expect(told().join()).toContain('保单可能已经生成')
  })

  async function payLater(quoteId: string) {
    navigateTo('/pages/index/InsuranceCompanyOfferDetailsNew', { quoteId })
    const offer = runPage((page) => useOffer(page, ''))
    await settled()
    offer.pay()
    await submit(runPage(useCarPayment))
  }

  it('goes on with an offer that was underwritten before, and asks only where its policy may be there', async () => {
    const { id } = offerOf('6')
    await payLater(id)
    expect([told(), route()]).toEqual([[], '/pages/index/zfWeb'])
    // Another car was quoted meanwhile.
    beginDirectQuote()
    await payLater(id)
    expect(told()[0]).toContain('保单可能已经生成')
  })

  it.each([
    ['the agent has heard of', 'normal', false],
    ['the agent finds at it', 'lost', true],
    ['nobody has heard of', 'lost', false],
  ] as const)('is that of the policy that an underwriter has let pass whom %s', async (_, answer, looks) => {
    const { id, record } = offerOf('6')
    record.carInfo.licenseNo = '冀A12346'
    navigateTo('/pages/index/InsuranceCompanyOfferDetailsNew', { quoteId: id })
    const offer = runPage((page) => useOffer(page, ''))
    await settled()
    directQuote.offer.write(record)
    navigateTo('/pages/index/insurer_1')
    demo.answer('/carProposalUndwrt/:id', answer, 1)
    await runPage(useUnderwriting).next()
    if (looks) await offer.load()
    record.carRiskInfos.submitStatus = 1
    openDialog.mockResolvedValueOnce(false)
    await payLater(id)
    expect([requested('/insertPolicy'), route()]).toEqual([[], '/pages/mine/single_list'])
  })

  it('isn’t made of an offer whose covers would have begun before today', async () => {
    vi.useFakeTimers({ toFake: ['Date', 'setTimeout'], now: Date.now() + 2 * 86_400_000 })
    const payment = payOffer('5')
    payment.payment.typed.value = '1234'
    await submit(payment)

    const { id: quoteId, record } = own().find(({ policyState }) => !policyState)!
    navigateTo('/pages/index/InsuranceCompanyOfferDetailsNew', { quoteId })
    const offer = runPage((page) => useOffer(page, ''))
    await settled()
    await offer.apply()

    directQuote.offer.write(record)
    navigateTo('/pages/index/insurer_1')
    await runPage(useUnderwriting).next()

    directQuote.offer.write(record)
    navigateTo('/pages/index/tsCollectAddress')
    const { address, next } = runPage(usePolicyAddress)
    Object.assign(address, { postCode: '050000', addrCode: '河北省:130000', addrInfo: '中山东路118号' })
    await next()
    expect(told()).toEqual(Array(4).fill('起保时间已过，请重新报价'))
    expect([requested('/insertPolicy'), requested('/againSubmitInfo')]).toEqual([[], []])
  })

  it.each(['7', '9'])('isn’t made of an offer to insurer %s that waited for its photos too long', async (channel) => {
    const { record } = own().find(({ record }) => record.channelInfo.channelCode === channel)!
    directQuote.offer.write(record)
    navigateTo('/pages/index/insurer_1')
    await runPage(useUnderwriting).next()
    const photos = runPage(useCarPhotos)
    await settled()
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 2 * 86_400_000 })
    await photos.next()
    expect(told()).toEqual(['起保时间已过，请重新报价'])
  })

  it('keeps an offer on screen, uncovered, after a call without a network, unless it may be underwritten by now', async () => {
    navigateTo('/pages/index/InsuranceCompanyOfferDetailsNew', { quoteId: own()[0].id })
    const page = topPage.value!
    const offer = runPage((page) => useOffer(page, ''))
    await settled()
    demo.answer('/query/selectQuoteInfo', 'lost')
    page.hide()
    page.show()
    expect(page.overlay.shown).toBe(false)
    await settled()
    expect(offer.state).toBe('ready')
    offer.pay()
    navigateBack()
    expect(page.overlay.shown).toBe(true)
    await settled()
    expect(offer.state).toBe('failed')
  })

  it('issues it once for an agent who left the app meanwhile, or came back to the offer', async () => {
    openDialog.mockImplementation(async ({ buttons }) => !buttons)
    const unit = payOffer('6')
    demo.answer('/quote/insertPolicy', 'slow', 1)
    const first = submit(unit)
    await vi.waitFor(() => expect(requested('/insertPolicy')).toHaveLength(1))
    topPage.value!.hide()
    topPage.value!.show()
    const again = submit(unit)
    vi.advanceTimersByTime(3000)
    await Promise.all([first, again])
    expect(requested('/payOrder')).toHaveLength(1)

    const { quoteId } = JSON.parse(bodyOf(requested('/insertPolicy')[0] as never))
    directQuote.offer.write(own().find(({ id }) => id === quoteId)!.record)
    navigateTo('/pages/index/tsCarInfo')
    await submit(runPage(useCarPayment))
    expect([route(), requested('/insertPolicy').length]).toEqual(['/pages/mine/single_list', 1])
  })

  it('wants the code that the applicant got, unless there is none', async () => {
    const offer = policy('7')
    const pay = async (licenseNo: string) => {
      offer.record.carInfo.licenseNo = licenseNo
      directQuote.policy.write(policyOf(offer))
      navigateTo('/pages/index/tsCarInfo?isDetails=true')
      const unit = runPage(useCarPayment)
      await vi.waitFor(() => expect(requested('/resendMessage').length).toBeGreaterThan(0))
      await settled()
      await submit(unit)
      return unit.payment
    }
    expect((await pay('冀A12345')).address.value).toBe('')
    expect(prompts.toast).toBe('请输入验证码')
    const { address, share } = await pay('冀A12348')
    expect(address.value).toContain(offer.id)
    await share()
    expect([told().at(-1), route()]).toEqual(['支付成功后，请到出单记录中查看保单状态。', '/pages/mine/index'])
  })

  it('shows one picture to scan, however hastily the agent taps', async () => {
    directQuote.policy.write(policyOf(policy('10')))
    navigateTo('/pages/index/tsCarInfo?isDetails=true')
    const unit = runPage(useCarPayment)
    unit.payment.method.value = unit.payment.methods[2]
    await submit(unit)
    expect(unit.payment.picture.value).toContain('/carImage/')
    await submit(unit)
    expect(requested('/payOrder')).toHaveLength(1)
    // It may have lapsed meanwhile.
    vi.advanceTimersByTime(2000)
    await settled()
    await submit(unit)
    expect(requested('/payOrder')).toHaveLength(2)
  })

  test.each([
    [{}, undefined],
    [{ vehicleExhaust: '0' }, '请输入完整车辆信息'],
    [{ vehicleExhaust: 0, licenseColor: '52' }, undefined],
    [{ vehicleExhaust: '', licenseColor: '52' }, '请输入完整车辆信息'],
    [{ purchasePrice: '十万' }, '新车购置价只能是数字'],
  ])('looks at the car: %o', (change, fault) => {
    expect(issueFault({ ...own()[0].record.carInfo, ...change })).toBe(fault)
  })
})

describe('the photos for underwriters', () => {
  const png = 'data:image/png;base64,iVBORw0KGgo='
  const picture = { path: png, size: 8 }

  async function take(page: string, query: Record<string, string>) {
    navigateTo(`/pages/mine/${page}_upLoadFiles`, query)
    const unit = runPage(useCarPhotos)
    await unit.add(unit.kinds.value[3], picture)
    return unit
  }
  /** Pictures lie on the phone, not at the services. */
  beforeEach(() => {
    const services = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementation(async (address, init) =>
      String(address).startsWith('data:')
        ? new Response(new Blob([Buffer.from(png.split(',')[1], 'base64')], { type: 'image/png' }))
        : services(address, init),
    )
  })

  it('stay with a policy that is loaded anew meanwhile, as after the camera, or go from it', async () => {
    const { kinds, addPhoto, removePhoto } = await open(policy('7'))
    const [kind] = kinds.value
    const count = kind.photos.length
    const adding = addPhoto(kind, picture)
    topPage.value!.onShow.run()
    await adding
    expect(kinds.value[0]).not.toBe(kind)
    expect(kinds.value[0].photos).toHaveLength(count + 1)

    const [shown] = kinds.value
    topPage.value!.onShow.run()
    await removePhoto(shown, shown.photos.at(-1)!)
    expect(kinds.value[0]).not.toBe(shown)
    expect(kinds.value[0].photos).toHaveLength(count)
  })

  it('are replaced where they were removed', async () => {
    const kinds = reactive(photosByKind(usualPhotos, [{ id: '1', fileType: 'IDCardCopy', path: '/a' }]))
    const remove = (kind: PhotoKind) => (kind.photos = [])
    const place = document.createElement('div')
    const app = createApp(() => h(PhotosByKind, { kinds, adds: true, removes: true, onRemove: remove }))
    app.provide(pageKey, topPage.value!).mount(place)
    place.querySelector<HTMLElement>('.remove')!.click()
    await nextTick()
    expect([kinds[1].photos.length, place.textContent]).toEqual([0, expect.stringContaining('身份证复印件')])
    app.unmount()
  })

  it('go to insurer 7, which looks at them again', async () => {
    const offer = policy('7', '7', '9')
    const { kinds, next } = await take('yzCar', { quoteId: offer.id, submitFlag: '' })
    expect([kinds.value[3].photos.length, offer.photos?.[0].fileType]).toEqual([1, '01-05-04'])
    await next()
    expect(requested('/carProposalUndwrt/' + offer.id)[0][0]).toContain('type=1')
    expect(vi.mocked(shareQrCode).mock.lastCall![1]).toContain(offer.id)

    const again = await take('yzCar', { quoteId: offer.id, submitFlag: 'Y' })
    await again.next()
    expect(requested('/carProposalUndwrt/' + offer.id)[1][0]).toContain('type=2')
  })

  it('go to insurer 9 with the names of what they show, and lead to the payment', async () => {
    const offer = policy('9', '1', '2')
    const { next } = await take('ctCar', {
      quoteId: offer.id,
      licenseNo: '冀A1',
      insuredName: '张伟',
      insuredPhone: '139',
    })
    const sent = requested('/uploadFileStr')[0][1]!.body as FormData
    expect(sent.get('typeName')).toBe('投保业务-新车-行驶证')
    await next()
    const [[, card]] = vi.mocked(shareLink).mock.calls
    expect([card.href, card.summary]).toEqual([
      expect.stringMatching(`/carCTPay/index.html\\?quoteId=${offer.id}&insuredPhone=139$`),
      '尊贵的投保人:张伟,您有一个车牌号为:冀A1的保单需要支付',
    ])
  })

  it.each([
    ['7', 'yzCar', '/carProposalUndwrt/'],
    ['9', 'ctCar', '/chengtai/getCheck'],
  ])('have insurer %s underwrite without a browser that repeats it', async (channel, page, path) => {
    const { next } = await take(page, { quoteId: policy(channel, '1', '2').id })
    await next()
    const { calls, results } = vi.mocked(fetch).mock
    const position = calls.findIndex(([address]) => String(address).includes(path))
    const { headers } = await results[position].value
    expect([calls[position][1]!.credentials, headers.get('connection')]).toEqual(['omit', 'close'])
  })

  it.each([
    ['yzCar', '/carProposalUndwrt/', { undwrtStatusDto: { underWriteInd: '2' } }, '核保未通过，请联系保险公司'],
    [
      'ctCar',
      '/chengtai/getCheck',
      { carRiskInfo: { quoteStatus: 1, submitStatus: 2 } },
      '已转人工核保，请留意核保结果',
    ],
  ])('lead to a verdict in words, also where the insurer has none: %s', async (page, path, data, verdict) => {
    const { next } = await take(page, { quoteId: policy('7').id })
    const services = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementation(async (address, init) =>
      String(address).includes(path) ? Response.json({ code: 200, data }) : services(address, init),
    )
    await next()
    expect([told().at(-1), route()]).toEqual([verdict, '/pages/mine/index'])
  })

  it('go to insurer 14 as data addresses; a refused one isn’t shown', async () => {
    const offer = policy('14', '1', '2')
    const { kinds } = await take('zfCar', { orderId: offer.record.channelInfo.orderId! })
    expect(JSON.parse(bodyOf(requested('/zhufeng/uploadFile')[0] as never))).toMatchObject({
      fileData: png,
      fileSize: 8,
    })
    expect(kinds.value[3].photos).toHaveLength(1)
    const refused = await take('zfCar', { orderId: 'D0' })
    expect([refused.kinds.value[3].photos, told().length]).toEqual([[], 1])
  })
})
