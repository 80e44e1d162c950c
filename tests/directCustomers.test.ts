import { beforeEach, describe, expect, it, vi } from 'vitest'
import { addDays, todayText } from '@/domain/date'
import { carSummary, customerFault, expiryDays } from '@/domain/directCars/customers'
import { directQuote, webUrl } from '@/handover'
import { navigateTo, pressBack, topPage } from '@/navigator'
import { useCustomersCars } from '@/pages/customer_list/index/useCustomersCars'
import { useCustomersCar } from '@/pages/customer_list/cl_query_information'
import { useCarCustomer, type LabelledCustomer } from '@/pages/index/customerData'
import { useFoundCar } from '@/pages/index/query_information'
import { useQuotedOffers } from '@/pages/mine/mineAccurateQuotation'
import { useQuoteHistory } from '@/pages/mine/policyHistory'
import { readContacts } from '@/platform/contacts'
import { prompts } from '@/prompts'
import type { Demo } from '../demo'
import { runPage, settled, signIn, startApp } from './app'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/platform/contacts', () => ({ readContacts: vi.fn() }))

let demo: Demo
beforeEach(async () => {
  openDialog.mockReset().mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
})

const sent = (path: string) =>
  vi
    .mocked(fetch)
    .mock.calls.filter(([address]) => String(address).includes(path))
    .map(([, init]) => String(init?.body ?? ''))

describe('the cars that were quoted', () => {
  async function open() {
    navigateTo('/pages/mine/policyHistory')
    const unit = runPage(useQuoteHistory)
    await settled()
    return unit
  }

  it('are found by plate and day, and an end alone finds nothing', async () => {
    const { quotes, filter, applyFilter, showAll } = await open()
    const [{ licenseNo = '' }] = quotes.rows
    const all = quotes.rows.length
    filter.startDate = todayText()
    await applyFilter()
    expect(prompts.toast).toBe('请选择结束时间')
    Object.assign(filter, { startDate: '', endDate: todayText() })
    await applyFilter()
    expect(prompts.toast).toBe('请选择开始时间')
    expect(sent('selectCustomerList')).toHaveLength(1)

    Object.assign(filter, { startDate: todayText(), licenseNo })
    await applyFilter()
    expect(quotes.rows.length).toBeGreaterThan(0)
    expect(quotes.rows.every((row) => row.licenseNo === licenseNo)).toBe(true)
    await showAll()
    expect(quotes.rows).toHaveLength(all)
  })

  it('go when the agent deletes them, and stay when they think better of it', async () => {
    const { quotes, remove } = await open()
    const [first, second] = quotes.rows
    openDialog.mockResolvedValueOnce(false)
    await remove(first)
    expect([prompts.toast, quotes.rows[0]]).toEqual(['已取消', first])
    await remove(first)
    expect([prompts.toast, quotes.rows[0]]).toEqual(['删除成功', second])
  })

  it('show what each insurer has answered, some of it on the agency’s web pages', async () => {
    const history = await open()
    const several = history.quotes.rows.find(({ quoteResultInfoList = [] }) => quoteResultInfoList.length > 1)!
    history.open(several)
    const { data: quote, open: openOffer } = runPage(useQuotedOffers)
    await settled()
    const { licenseNo, quoteEntityList = [] } = quote.value!
    expect(licenseNo).toBe(several.licenseNo)
    expect(quoteEntityList.map(({ channelCode }) => channelCode)).toEqual(
      several.quoteResultInfoList!.map(({ channelCode }) => channelCode),
    )

    const [offer] = quoteEntityList
    openOffer({ ...offer, channelCode: 10 })
    expect(webUrl.read()).toContain(
      `&cityCode=130100&licenseNo=${licenseNo}&channelCode=10` +
        `#/pages/index/InsuranceCompanyOfferDetailsNew?quoteId=${offer.quoteId}&notIndexPage=true`,
    )
    openOffer(offer)
    expect(topPage.value).toMatchObject({
      route: '/pages/index/InsuranceCompanyOfferDetailsNew',
      query: { quoteId: offer.quoteId },
    })
  })

  it('can be asked for again when they did not come', async () => {
    demo.answer('/selectOneQuote', 'refused', 1)
    const { quotes } = await open()
    navigateTo('/pages/mine/mineAccurateQuotation?quoteId=' + quotes.rows[0].quoteId)
    const { data: quote, state, load } = runPage(useQuotedOffers)
    await settled()
    expect(state.value).toBe('failed')
    await load()
    expect([state.value, quote.value?.licenseNo]).toEqual(['ready', quotes.rows[0].licenseNo])
  })
})

describe('the cars of customers', () => {
  const today = '2026-12-01'
  it.each([
    [0, { startDate: '', endDate: '' }],
    [1, { startDate: today, endDate: '2027-03-01' }],
    [2, { startDate: '2026-12-05', endDate: '2026-12-09' }],
  ])('are narrowed by when their policies end: %i', (range, days) => {
    expect(expiryDays({ range, startDate: '2026-12-05', endDate: '2026-12-09' }, today)).toEqual(days)
  })

  it.each([
    [0, '距到期0天', 'waiting'],
    ['已脱保', '已脱保', 'failed'],
    ['未脱保', '未脱保', 'plain'],
  ])('say how their policy stands: %s', (policyStatus, text, meaning) => {
    expect(carSummary({ licenseNo: '冀A12345', policyStatus }).state).toEqual({ text, meaning })
  })

  async function openCar(licenseNo?: string) {
    navigateTo('/pages/customer_list/index')
    const { cars, open } = runPage(useCustomersCars)
    await settled()
    open(licenseNo ? { licenseNo } : cars.rows[0])
    const unit = runPage(useCustomersCar)
    await settled()
    return unit
  }

  it('come by the day on which their policies end', async () => {
    navigateTo('/pages/customer_list/index')
    const { cars, filter, search } = runPage(useCustomersCars)
    filter.range = 1
    await search()
    expect(JSON.parse(sent('selectCustomerList').at(-1)!)).toEqual({
      startDate: todayText(),
      endDate: addDays(todayText(), 90),
      sortDate: 'update_time',
      page: 1,
      limit: 6,
    })
    expect(cars.rows.every(({ policyStatus }) => Number(policyStatus) <= 90)).toBe(true)
  })

  it('are quoted again, those without an engine number after their licence', async () => {
    const known = await openCar()
    known.beginQuote()
    expect(topPage.value?.route).toBe('/pages/index/choicePlantedNew')
    expect(directQuote.toCover.read()?.carInfo.licenseNo).toBe(known.quote.value.carInfo.licenseNo)

    demo.vehicles.forEach((car) => (car.engineNo = ''))
    const unknown = await openCar()
    unknown.beginQuote()
    expect(topPage.value?.route).toBe('/pages/index/perfectTravelInfo')
    expect([directQuote.found.read(), directQuote.toCover.read()]).toEqual([unknown.quote.value, undefined])
  })

  it('have the photos of their underwriting where the insurer keeps them', async () => {
    const ownCars = demo.vehicles.filter(({ agentCode }) => agentCode === demo.agents[0].agentCode)
    const openOf = async (channelCode: string) => {
      for (const { plateNo } of ownCars) {
        const unit = await openCar(String(plateNo))
        if (unit.channelCode.value === channelCode) return unit
      }
      throw new Error(`No car was insured with ${channelCode}`)
    }
    const with4 = await openOf('4')
    expect(with4.keepsPhotos.value).toBe(true)
    expect(with4.photos.value.map(({ name, photos }) => [name, photos.length])).toEqual([
      ['行驶证复印件', 1],
      ['身份证复印件', 1],
      ['新车购置发票', 0],
      ['验车照片', 2],
    ])
    expect((await openOf('3')).keepsPhotos.value).toBe(false)
  })
})

describe('the customer of a car', () => {
  it.each([
    [{}, '请填写姓名'],
    [{ name: '张伟' }, '请填写联系电话1'],
    [{ name: '张伟', phone1: '12800000000' }, '联系电话1格式不正确'],
    [{ name: '张伟', phone1: '19800000000', phone2: '1' }, '联系电话2格式不正确'],
    [{ name: '张伟', phone1: '19800000000', phone2: '' }, undefined],
  ])('is checked: %j', (customer, fault) => expect(customerFault(customer)).toBe(fault))

  const phone1 = '13900000009'

  it('is saved with the car, and shown there', async () => {
    const [{ plateNo: licenseNo }] = demo.vehicles
    navigateTo('/pages/customer_list/cl_query_information', { row: JSON.stringify({ licenseNo }) })
    const car = runPage(useCustomersCar)
    await settled()
    car.editCustomer()
    const { customer, save, lines } = runPage(useCarCustomer)
    expect(customer.type).toBe('3')
    const { labelVal } = topPage.value!.offered as unknown as LabelledCustomer
    labelVal('老客户')
    expect(customer.label).toBe('老客户')
    labelVal('无标签')
    expect([customer.label, lines.at(-1)!.shown!(customer)]).toEqual(['', '无标签'])
    customer.phone1 = phone1
    openDialog.mockResolvedValueOnce(false)
    pressBack()
    await settled()
    expect(openDialog).toHaveBeenCalledWith(expect.objectContaining({ text: '离开后，已填写的内容将丢失。' }))
    await save()
    await settled()
    expect(topPage.value?.route).toBe('/pages/customer_list/cl_query_information')
    expect(car.quote.value.autoAppClient).toMatchObject({ phone1, label: '', type: '3' })
  })

  it('stays on screen, uncovered, for who comes back from a phone call without a network', async () => {
    const [{ plateNo: licenseNo }] = demo.vehicles
    navigateTo('/pages/customer_list/cl_query_information', { row: JSON.stringify({ licenseNo }) })
    const { state } = runPage(useCustomersCar)
    await settled()
    demo.answer('/selectCustomerInfo', 'lost')
    topPage.value!.show()
    expect(topPage.value!.overlay.shown).toBe(false)
    await settled()
    expect(state.value).toBe('ready')
  })

  it('goes along with a quote of a car that nobody knows', async () => {
    navigateTo('/pages/index/query_information')
    const { quote, editCustomer } = runPage(useFoundCar)
    editCustomer()
    const { customer, save } = runPage(useCarCustomer)
    Object.assign(customer, { name: '张伟', phone1 })
    await save()
    expect(topPage.value?.route).toBe('/pages/index/query_information')
    expect(quote.autoAppClient).toMatchObject({ name: '张伟', phone1 })
    expect(sent('updateClient')).toEqual([])
  })

  it('comes from the address book', async () => {
    navigateTo('/pages/index/customerData', { peopleInfo: '{"type":-1,"phone2":"13900000001"}' })
    const { customer, lines, showContacts, takeContact } = runPage(useCarCustomer)
    expect(customer.type).toBe('-1')
    const read = async () => {
      lines[0].helps![0].run(customer)
      await settled()
    }
    vi.mocked(readContacts).mockResolvedValueOnce([])
    await read()
    expect([prompts.toast, showContacts.value]).toEqual(['通讯录暂无信息', false])
    vi.mocked(readContacts).mockResolvedValueOnce([{ name: '李娜', phone: phone1 }])
    await read()
    expect(showContacts.value).toBe(true)
    takeContact({ name: '李娜', phone: phone1 })
    expect(customer).toMatchObject({ name: '李娜', phone1, phone2: '13900000001' })
  })
})
