import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { decide, drop, take, type Cover } from '@/domain/shie/covers'
import type { Device } from '@/domain/shie/devices'
import { emptyQuoteForm, type QuoteForm } from '@/domain/shie/quoteForm'
import { startText } from '@/domain/shie/starts'
import { openDialog } from '@/frame/dialog'
import { carQuote, carSettings } from '@/handover'
import { navigateTo, pressBack, topPage } from '@/navigator'
import { useCovers } from '@/pages/shie/converage'
import { useDevices } from '@/pages/shie/converage/useDevices'
import { coverKinds, dictionary } from '../demo/cars/settings'
import { runPage, startApp } from './app'

vi.mock('@/frame/dialog', () => ({ openDialog: vi.fn(async () => true), closeDialog() {} }))

const route = '/pages/shie/converage'

beforeEach(() => {
  startApp()
  carSettings.covers.write(coverKinds)
  carSettings.dictionary.write(dictionary)
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 6, 30, 14, 20) })
  vi.mocked(openDialog).mockClear()
})

function open(more: Partial<QuoteForm> = {}) {
  const { carInfo, ...form } = emptyQuoteForm()
  carQuote.form.write({ ...form, carInfo: { ...carInfo, energyType: '12' }, ...more })
  return reopen()
}

function reopen() {
  navigateTo(route)
  const unit = runPage(useCovers)
  const [compulsory, commercial] = unit.parts
  const all = unit.covers.flatMap((main) => [main, ...main.addOns])
  return { ...unit, compulsory, commercial, cover: (name: string) => all.find(({ kind }) => kind.riskName === name)! }
}

const told = () => vi.mocked(openDialog).mock.calls.map(([{ text }]) => text)

test.each([
  ['8:05', '2026-07-30 9:00:00'],
  ['14:30', '2026-07-30 15:00:00'],
  ['14:31', '2026-07-30 16:00:00'],
  ['23:10', '2026-07-31 0:00:00'],
  ['23:45', '2026-07-31 1:00:00'],
])('at %s at once is %s', (time, start) => {
  const now = new Date(`2026-07-30T${time.padStart(5, '0')}`)
  expect([startText(true, now), startText(false, now)]).toEqual([start, '2026-07-31'])
})

test('a new quote asks for nothing yet; what is missing is said in turn', async () => {
  const { compulsory, commercial, cover, covers, turn, next } = open()
  expect([compulsory, commercial]).toMatchObject([
    { isOn: false, begin: '2026-07-31' },
    { isOn: false, begin: '2026-07-31' },
  ])
  const refused = async () => {
    next()
    await vi.waitFor(() => expect(openDialog).toHaveBeenCalledTimes(1))
    expect(topPage.value!.route).toBe(route)
    const [reason] = told()
    vi.mocked(openDialog).mockClear()
    return reason
  }
  expect(await refused()).toBe('请选择交强险或者商业险')
  turn(commercial, true)
  expect(await refused()).toBe('请选择商业险险种')
  take(cover('自用充电桩损失保险'), covers[0])
  expect(await refused()).toBe('请先添加自用充电桩损失保险设备信息')
})

test('an add-on brings its main cover along, which takes it with it', () => {
  const { cover, covers, commercial, turn } = open()
  turn(commercial, true)
  const [, liability] = covers
  const medical = cover('医保外医疗费用责任险')
  take(medical, liability)
  expect([liability, medical]).toMatchObject([
    { isTaken: true, value: { value: '2000000' } },
    { isTaken: true, value: { value: '50000' } },
  ])
  drop(liability)
  expect(medical).toMatchObject({ isTaken: false, value: { value: '50000' } })
  take(medical, liability)
  turn(commercial, false)
  expect([liability.isTaken, medical.isTaken]).toEqual([false, false])
})

const post = (chargingCode: string) =>
  ({ chargingCode, chargingInsureoneValue: '2000', chargingInsuretwoValue: '10000' }) as Device

test('what was chosen goes to the insurers, and is there again when the page opens anew', () => {
  const { cover, covers, compulsory, commercial, turn, toggleAtOnce, next } = open({ cityCode: '130100' })
  toggleAtOnce(compulsory)
  turn(commercial, true)
  const [damage, liability] = covers
  const choose = (name: string, main: Cover, decision: Partial<Cover> = {}) => {
    take(cover(name), main)
    decide(cover(name), decision)
  }
  decide(damage, { amount: '120000' })
  choose('绝对免赔率', damage)
  choose('修理期间费用补偿险', damage, { days: 30 })
  choose('自用充电桩损失保险', damage, { posts: [post('A'), post('B')] })
  choose('自用充电桩责任保险', damage, { posts: [post('C')] })
  choose('医保外医疗费用责任险', liability, { isShared: true })
  choose('法定节假日限额翻倍险', liability)
  vi.setSystemTime(new Date(2026, 6, 30, 15, 40))
  next()

  const sent = carQuote.form.read()!
  expect(sent).toMatchObject({ ciBeginDate: '2026-07-30 17:00:00', biBeginDate: '2026-07-31', cityCode: '130100' })
  expect(sent.coverageList).toEqual([
    { coverageCode: '10501' },
    { coverageCode: '10001', insuredAmount: '120000' },
    { coverageCode: '80001', deductionRate: '5' },
    { coverageCode: '80002', insuredAmount: '100', unitAmount: '100', subsidiary: 30 },
    {
      coverageCode: '80027',
      chargingPostCoverageExtList: [
        { chargingPostCode: 'A', insuredAmount: '2000' },
        { chargingPostCode: 'B', insuredAmount: '2000' },
      ],
    },
    { coverageCode: '80028', chargingPostCoverageExtList: [{ chargingPostCode: 'C', insuredAmount: '10000' }] },
    { coverageCode: '10002', insuredAmount: '2000000' },
    { coverageCode: '80003', insuredAmount: '50000', sharedAmount: true },
    { coverageCode: '80004', insuredAmount: '2000000' },
  ])
  expect(sent.chargingPostList!.map(({ chargingPostCode }) => chargingPostCode)).toEqual(['C', 'A', 'B'])

  const again = reopen()
  expect(again.compulsory).toMatchObject({ isOn: true, atOnce: true, begin: '2026-07-30 17:00:00' })
  const decided = ({ isTaken, value, days, isShared }: Cover) => [isTaken, value?.value, days, isShared]
  const all = covers.flatMap((main) => [main, ...main.addOns])
  expect(again.covers.flatMap((main) => [main, ...main.addOns]).map(decided)).toEqual(all.map(decided))
  expect(again.cover('机动车损失保险').amount).toBe('120000')
  expect(again.cover('自用充电桩损失保险').posts).toEqual([])

  again.turn(again.commercial, false)
  again.pickDay(again.compulsory, '2026-08-05')
  again.next()
  expect(carQuote.form.read()).toMatchObject({
    ciBeginDate: '2026-08-05',
    ciDateAtOnce: false,
    coverageList: [{ coverageCode: '10501' }],
    chargingPostList: [],
  })
  expect(reopen().parts).toMatchObject([
    { isOn: true, begin: '2026-08-05' },
    { isOn: false, begin: '2026-07-31' },
  ])
})

test('covers of an earlier order are found by numbers, too; its taxes stay as they were', () => {
  const { cover, terms } = open({
    biBeginDate: '2025-07-30',
    coverageList: [
      { coverageCode: '10002', insuredAmount: 3000000 },
      { coverageCode: '80001', deductionRate: 15 },
    ],
    carTaxInfo: { vvTaxState: '2' } as QuoteForm['carTaxInfo'],
  })
  expect(cover('第三者责任保险')).toMatchObject({ isTaken: true, value: { label: '300万' } })
  expect(cover('绝对免赔率')).toMatchObject({ isTaken: true, value: { label: '15%' } })
  expect(terms.carTaxInfo).toEqual({ vvTaxState: '2' })
})

test('the board below asks for other covers only when they were confirmed', () => {
  navigateTo('/pages/shie/quote')
  const { compulsory, turn } = open({ biBeginDate: '2025-07-30' })
  turn(compulsory, true)
  pressBack()
  expect(carQuote.form.read()).not.toHaveProperty('ciBeginDate')
})

test('an amount that is still being typed goes out, too', () => {
  const { cover, next } = open({ biBeginDate: '2025-07-30', coverageList: [{ coverageCode: '10001' }] })
  const field = document.body.appendChild(document.createElement('textarea'))
  field.onblur = () => decide(cover('机动车损失保险'), { amount: '150000' })
  field.focus()
  next()
  expect(carQuote.form.read()!.coverageList).toEqual([{ coverageCode: '10001', insuredAmount: '150000' }])
})

test('no cover of an earlier order goes out without its amount, where that is not offered any more', async () => {
  const { next } = open({
    biBeginDate: '2025-07-30',
    coverageList: [{ coverageCode: '10002', insuredAmount: 1500000 }],
  })
  next()
  await vi.waitFor(() => expect(told()).toEqual(['请选择第三者责任保险保额']))
  expect(topPage.value!.route).toBe(route)
})

test('a cover on a page left open begins later, as the agent sees there', () => {
  const { compulsory, toggleAtOnce, next } = open({ ciBeginDate: '2026-08-02' })
  vi.setSystemTime(new Date(2026, 7, 2, 9))
  topPage.value!.show()
  expect(compulsory.begin).toBe('2026-08-03')
  toggleAtOnce(compulsory)
  vi.setSystemTime(new Date(2026, 7, 2, 11))
  next()
  expect([compulsory.begin, carQuote.form.read()!.ciBeginDate]).toEqual(Array(2).fill('2026-08-02 12:00:00'))
})

test('the book of charging posts keeps what was confirmed, and asks for the amount of the other cover', async () => {
  open()
  const show = ref(true)
  const openBook = (kind: number, insured: Device[] = []) => useDevices(topPage.value!, kind, () => insured, show)

  const book = openBook(1)
  book.add()
  book.save()
  await vi.waitFor(() => expect(told()).toEqual(['请填写正确的必填项']))
  const names = { chargingName: '家', chargingModel: 'M1', chargingCode: 'A', chargingLocation: '车库' }
  Object.assign(book.form.entry, names)
  book.lines.forEach((line) => 'choose' in line && line.choose(book.form.entry, 1 as never))
  await book.save()
  expect(openBook(1).devices.value).toEqual([])
  const chosen = book.confirm()
  expect(chosen).toMatchObject([{ ...names, chargingInsureone: '5000', chargingTypeValue: '2', checked: true }])

  show.value = true
  const other = openBook(2, chosen as Device[])
  expect(other.devices.value).toMatchObject([{ chargingCode: 'A', checked: true }])
  expect(other.confirm()).toBeUndefined()
  await vi.waitFor(() => expect(told()).toContain('请选择自用充电桩责任保险'))
  expect(openBook(1).devices.value).toMatchObject([{ checked: false }])
})
