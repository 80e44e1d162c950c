import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { isTaken } from '@/domain/directCars/olderCovers'
import type { Car, DirectQuote } from '@/domain/directCars/quote'
import { openDialog } from '@/frame/dialog'
import { directQuote } from '@/handover'
import { navigateBack, navigateTo, pressBack, topPage } from '@/navigator'
import { useOlderCovers } from '@/pages/index/choicePlanted'
import { useCovers } from '@/pages/index/choicePlantedNew'
import { useParticipants } from '@/pages/index/participant'
import { prompts } from '@/prompts'
import type { Demo } from '../demo'
import { runPage, settled, signIn, startApp } from './app'

vi.mock('@/frame/dialog', () => ({ openDialog: vi.fn(async () => true), closeDialog() {} }))

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 4, 10, 14, 20) })
  vi.mocked(openDialog).mockClear()
})

const told = () => vi.mocked(openDialog).mock.calls.map(([{ text }]) => text)

/** What the services were asked last, by JSON or by a form. */
function asked(path: string) {
  const [, init] = vi.mocked(fetch).mock.calls.findLast(([address]) => String(address).includes(path))!
  const body = String(init?.body)
  return body.startsWith('{') ? JSON.parse(body) : Object.fromEntries(new URLSearchParams(body))
}
const timesAsked = (path: string) =>
  vi.mocked(fetch).mock.calls.filter(([address]) => String(address).includes(path)).length

type Change = (quote: DirectQuote) => void

/** The car that this insurer has quoted already: to be quoted again, or else as the look-up has found it. */
function leave(channelCode: string, change?: Change) {
  const quote = structuredClone(
    demo.directOffers.find(({ record }) => record.channelInfo.channelCode === channelCode)!.record,
  )
  change?.(quote)
  directQuote.toCover.write(quote)
}

const found: Change = (quote) => {
  Object.assign(quote, { isBJ: true, carRiskInfos: {}, businessStatus: 1 })
  Object.assign(quote.carInfo, { vehicleNo: undefined, purchasePrice: undefined })
}

async function open(channelCode: string, change?: Change, query: Record<string, string> = { icod: '1' }) {
  leave(channelCode, change)
  navigateTo('/pages/index/choicePlantedNew', query)
  const page = runPage(useCovers)
  await settled()
  const row = (code: string) => page.offered().find(({ kindCode }) => kindCode === code)!
  const choose = (code: string, label = '') =>
    page.choose(row(code), row(code).options?.findIndex((option) => option.label === label) ?? 1)
  return { ...page, row, choose, car: page.unit.quote.carInfo }
}

/** Picks the first model that the insurer has. */
async function pickModel({ unit: { models } }: { unit: ReturnType<typeof useCovers>['unit'] }) {
  await models.search()
  models.take(models.found[0])
  await settled()
}

describe('the covers of a car that was found', () => {
  it.each([
    ['3', '15:00:00', '15:00'],
    ['3', '9:00:00', '09:00'],
    ['3', '23:59:59', '00:00'],
    ['6', '15:00:00', '00:00'],
  ])('begin behind those of last year: insurer %s, at %s', async (channelCode, end, start) => {
    const ends = { endTimeMtpl: `2024-06-30 ${end}`, endTimeMotor: '2024-06-30 15:00:00' }
    const { unit } = await open(channelCode, (quote) => {
      found(quote)
      quote.carRiskInfos = ends
    })
    expect([unit.compulsory.start, unit.commercial.start]).toEqual([`2024-07-01 ${start}`, '2024-07-01 00:00'])
  })

  it.each([
    ['2023-11-02 15:00:00', '2024-05-11 00:00', '2024-05-11 00:00'],
    ['2024-05-09 15:00:00', '2024-05-10 15:00', '2024-05-11 00:00'],
  ])('begin no earlier than they can: those of last year have ended at %s', async (end, ...starts) => {
    const { unit } = await open('3', (quote) => {
      found(quote)
      quote.carRiskInfos = { endTimeMtpl: end, endTimeMotor: end }
    })
    expect([unit.compulsory.start, unit.commercial.start]).toEqual(starts)
    expect(unit.partsFault()).toBeUndefined()
  })

  it('begin tomorrow for a car that has taken the place of the one before', async () => {
    const { unit, car } = await open('3', (quote) => {
      found(quote)
      quote.carRiskInfos = { endTimeMtpl: '2024-06-30 15:00:00', endTimeMotor: '2024-06-30 00:00:00' }
    })
    unit.turn(unit.commercial, false)
    function change(data: object) {
      directQuote.changedCar.write({ ...car, ...data })
      topPage.value!.show()
      return [unit.compulsory.start, unit.commercial.start]
    }
    expect(change({ carVin: 'LSVAA2180N2000001' })).toEqual(['2024-07-01 15:00', ''])
    expect(change({ carVin: 'LGXC16AF1N0000001', engineNo: 'BYD1' })).toEqual(['2024-05-11 00:00', ''])
  })

  it('begin tomorrow where the end of those of last year says nothing', async () => {
    const { unit } = await open('3', (quote) => {
      found(quote)
      quote.carRiskInfos = { endTimeMtpl: '2024/06/30 23:59:59', endTimeMotor: '不详' }
    })
    expect([unit.compulsory.start, unit.commercial.start]).toEqual(['2024-07-01 00:00', '2024-05-11 00:00'])
  })

  it('go to the persons once everything is told, which is asked in turn', async () => {
    const page = await open('3', found, {})
    const { unit, car, next, choose } = page
    const refusal = async () => {
      prompts.toast = ''
      vi.mocked(openDialog).mockClear()
      await next()
      expect(topPage.value?.route).toBe('/pages/index/choicePlantedNew')
      return prompts.toast || told()[0]
    }

    car.engineNo = 'EA16*071'
    expect(await refusal()).toBe('请检查车辆信息中：发动机号')
    car.engineNo = 'EA163071'
    expect(await refusal()).toBe('请选择报价车型')
    await pickModel(page)
    unit.pickTransfer('2024-01-01')
    expect(prompts.toast).toBe('请选择是否过户车')
    unit.changeOwner(true)
    expect(await refusal()).toBe('请选择过户时间')
    unit.pickTransfer('2024-01-01')
    expect(await refusal()).toBe('至少选择一种商业险')

    choose('051050')
    choose('051079')
    expect(page.sheets.safety).toBe(true)
    page.sheets.safety = false
    expect(await refusal()).toContain('安全监测项目最少选择一个')
    expect(page.sheets.safety).toBe(true)
    page.safety[4].value = 1
    unit.commercial.start = '2024-08-18 00:00'
    unit.compulsory.start = ''
    expect(await refusal()).toContain('请正确选择商业险的起保时间')
    unit.turn(unit.commercial, false)
    unit.turn(unit.compulsory, false)
    expect(await refusal()).toBe('请选择投保险种')
    unit.turn(unit.commercial, true)

    await next()
    expect(topPage.value?.route).toBe('/pages/index/participant')
    const { carInfo, carRiskInfos } = directQuote.covered.read()!
    expect(carInfo).toMatchObject({ chgOwnerFlag: 'Y', transferDate: '2024-01-01', loanVehicleFlag: '0' })
    expect(carInfo.purchasePrice).toBeGreaterThan(0)
    expect(carRiskInfos).toEqual({
      mtplStatus: 0,
      motorStatus: 1,
      startTimeMtpl: '',
      startTimeMotor: '2024-05-11 00:00',
      kindList: [{ kindCode: '051050' }, { kindCode: '051079' }],
      safeList: [{ itemCode: '05', label: '轮胎检测', value: 1 }],
      pileInfoList: [],
    })
  })

  it('are those for the plate, and stay chosen when it changes', async () => {
    const { car, choose, offered } = await open('14')
    choose('051054', '500')
    const codes = () => offered().map(({ kindCode }) => kindCode)
    expect(codes()).toContain('051059')
    car.licenseNo = '冀AD12345'
    await settled()
    expect(codes()).not.toContain('051059')
    expect(offered().find(({ kindCode }) => kindCode === '051054')!.chosen).toBe(1)
  })

  it('want the city that a customer’s record lacks', async () => {
    const page = await open('3', (quote) => void Object.assign(quote, { isBJ: undefined, carRiskInfos: {} }), {})
    expect(page.unit.places.areAsked).toBe(true)
    expect(page.unit.places.cities.length).toBeGreaterThan(1)
    page.car.cityCode = ''
    await page.next()
    expect(prompts.toast).toBe('请选择城市')
    expect((await open('3', found)).unit.places.areAsked).toBe(false)
  })
})

describe('covers that were quoted before', () => {
  it('are there again, with what depends on them, and can be quoted as they are', async () => {
    const { row, offered, next, unit } = await open('3', ({ carRiskInfos }) => {
      carRiskInfos.mtplStatus = 0
      carRiskInfos.safeList = [{ itemCode: '05', label: '', value: 1 }]
      carRiskInfos.startTimeMotor = '2024-05-20 08:30:00'
    })
    const labelOf = (code: string) => row(code).options![row(code).chosen].label
    expect([labelOf('051058'), labelOf('051058-2'), labelOf('051054')]).toEqual(['100元/天', '30', '不投保'])
    expect(offered().map(({ kindCode }) => kindCode)).not.toContain('051086')
    expect(unit.compulsory).toMatchObject({ isOn: false, start: '' })
    await next()
    expect(directQuote.covered.read()?.carRiskInfos).toMatchObject({
      mtplStatus: 0,
      startTimeMtpl: '',
      startTimeMotor: '2024-05-20 08:30',
      kindList: [
        { kindCode: '051050' },
        { kindCode: '051051', amount: '2000000' },
        { kindCode: '051053', amount: '10000' },
        { kindCode: '051058', amount: '100', quantity: '30' },
        { kindCode: '051064', quantity: '7' },
      ],
    })
  })

  it('want road rescue from one insurer, and the piles of an electric car described', async () => {
    const start = '2024-05-11 00:00'
    const page = await open('4', ({ carInfo, carRiskInfos }) => {
      carInfo.licenseColor = '52'
      const pileInfoList = [{ id: 7, addressType: 1 }]
      Object.assign(carRiskInfos, { startTimeMtpl: start, startTimeMotor: start, pileInfoList })
    })
    const { choose, next, piles, addPile, car } = page
    choose('051064', '不投保')
    await next()
    expect(told().at(-1)).toBe('投保“车辆损失险”险种时，必须投保“附加机动车增值服务特约条款（道路救援服务）”险种。')
    choose('051064', '12次')
    choose('051087', '10万')
    Object.assign(piles[0], { chargingPileModel: 'A', chargingPileCode: 'B', address: 'C' })
    addPile()
    await next()
    expect(told().at(-1)).toContain('请完善充电桩2中的信息')
    expect(page.sheets.piles).toBe(true)
    await page.removePile(1)
    await next()
    expect(directQuote.covered.read()?.carRiskInfos.pileInfoList).toEqual([
      {
        chargingPileModel: 'A',
        chargingPileCode: 'B',
        address: 'C',
        chargingPileType: '1',
        addressType: '1',
        chargingPileUseYears: '1',
      },
    ])

    car.ownerName = '王小芳'
    await settled()
    expect(piles).toMatchObject([{ chargingPileCode: '', address: '' }])
    car.licenseColor = '01'
    expect(page.hasPiles()).toBe(false)
    for (let more = 0; more < 5; more++) addPile()
    expect([piles.length, prompts.toast]).toEqual([5, '最多添加五个充电桩'])
  })

  it('still begin today where they were to begin at once, but not at its midnight', async () => {
    const { unit } = await open('3', ({ carRiskInfos }) => {
      Object.assign(carRiskInfos, { startTimeMtpl: '2024-05-10 14:15:00', startTimeMotor: '2024-05-10 00:00:00' })
    })
    expect([unit.compulsory.start, unit.commercial.start]).toEqual(['2024-05-10 14:15', '2024-05-11 00:00'])
    expect(unit.partsFault()).toBeUndefined()
  })

  it('begin on no day that has gone by while a page lay open', async () => {
    const { unit, next } = await open('3', ({ carRiskInfos }) => {
      Object.assign(carRiskInfos, { startTimeMtpl: '2024-05-11 00:00', startTimeMotor: '2024-05-13 00:00' })
    })
    vi.setSystemTime(new Date(2024, 4, 11, 9))
    topPage.value!.show()
    expect([unit.compulsory.start, unit.commercial.start]).toEqual(['2024-05-12 00:00', '2024-05-13 00:00'])
    await next()
    const persons = runPage(useParticipants)
    vi.setSystemTime(new Date(2024, 4, 13, 9))
    await persons.next()
    expect(told()).toEqual([
      '交强险的起保时间已过，现改为2024-05-12 00:00',
      '交强险和商业险的起保时间已过，现改为2024-05-14 00:00',
    ])
    const start = '2024-05-14 00:00'
    expect(asked('/quote/postPrice').carRiskInfos).toMatchObject({ startTimeMtpl: start, startTimeMotor: start })
  })

  it('can be changed without naming the persons again, unless the car has another owner', async () => {
    const { unit, next, car } = await open('3', (quote) => void (quote.carPersonInfo = {}))
    for (const part of [unit.compulsory, unit.commercial]) part.start = '2024-05-11 00:00'
    const namePersons = async () => {
      await next()
      return runPage(useParticipants).form.persons
    }
    const persons = await namePersons()
    persons.ownerName = '陈志强'
    navigateBack()
    // However far the agent has come.
    Object.assign(await namePersons(), { ownerPhone: '13900001001', ownerEmail: 'chen@example.com' })
    navigateBack()
    expect(await namePersons()).toMatchObject({ ownerName: '陈志强', ownerPhone: '13900001001' })
    navigateBack()

    function change(data: Partial<Car>) {
      directQuote.changedCar.write(data)
      unit.changeCar()
      navigateBack()
      return namePersons()
    }
    // The licence may still name whom they have bought it from.
    car.ownerName = '赵磊'
    expect(await change({ ownerName: '赵磊', seatCount: '7' })).toMatchObject({ ownerName: '陈志强' })
    navigateBack()
    expect(await change({ ownerName: '陈志强' })).toMatchObject({ ownerName: '陈志强', ownerPhone: '13900001001' })
    navigateBack()
    car.ownerIdCard = '130104197911080032'
    const other = await change({ ownerName: '王芳' })
    expect([other.ownerName, unit.quote.carInfo.ownerIdCard]).toEqual([undefined, undefined])
    Object.assign(other, { ownerName: '王芳', ownerPhone: '13900001002' })
    navigateBack()
    expect((await namePersons()).ownerEmail).toBeUndefined()
  })

  it('are left with a warning while no insurer knows the persons who were entered', async () => {
    const { unit, next } = await open('3')
    for (const part of [unit.compulsory, unit.commercial]) part.start = '2024-05-11 00:00'
    const cover = topPage.value
    /** Goes back two pages: to this one, and from it unless the agent is asked. */
    async function leave(change: (unit: ReturnType<typeof useParticipants>) => unknown) {
      await next()
      await change(runPage(useParticipants))
      while (topPage.value !== cover) navigateBack()
      vi.mocked(openDialog).mockClear().mockResolvedValueOnce(false)
      pressBack()
      await settled()
      return told()
    }
    const type = ({ form }: ReturnType<typeof useParticipants>) => (form.persons.ownerPhone = '13911112222')
    expect(await leave(type)).toEqual(['离开后，已填写的内容将丢失。'])
    expect(topPage.value).toBe(cover)
    expect(await leave(({ next }) => next())).toEqual([])
    expect(topPage.value).not.toBe(cover)
  })

  it('want the model anew once the car is another one', async () => {
    const { unit, car, next } = await open('9', ({ carPersonInfo }) => void (carPersonInfo.carInsuredRelation = '3'))
    /** Changes the car on the page of its licence. */
    function change(data: object) {
      unit.changeCar()
      directQuote.changedCar.write(data)
      navigateBack()
    }

    change({ seatCount: '7', carVin: car.carVin })
    expect(unit.models.isChosen).toBe(true)
    expect(directQuote.found.read()).toMatchObject({
      navSource: 'x',
      car_change: { carVin: car.carVin, cityCode: '130100', carInsuredRelation: '3', fuelType: 'A' },
      channelInfo: { channelCode: '9' },
    })

    change({ carVin: 'LSVAA2180N2000001', engineNo: car.engineNo, carInsuredRelation: '1' })
    expect(unit.quote).toMatchObject({
      carInfo: { seatCount: '7', carVin: 'LSVAA2180N2000001' },
      carPersonInfo: { carInsuredRelation: '1' },
    })
    await next()
    expect(prompts.toast).toBe('请选择报价车型')
  })
})

describe('an insurer that prices the covers at once', () => {
  const start = '2024-05-11 00:00'
  const again: Change = ({ carInfo, carRiskInfos }) => {
    carInfo.licenseNo = String(demo.vehicles.find(({ expireDate }) => expireDate)!.plateNo)
    Object.assign(carRiskInfos, { startTimeMtpl: start, motorStatus: 0 })
  }

  it('wants its model and the codes of the insurer before, and opens the prices', async () => {
    const page = await open('7', again)
    await page.next()
    expect(prompts.toast).toBe('请选择报价车型')
    await pickModel(page)
    page.car.vehicleExhaust = '1.4升'
    await page.next()
    page.car.vehicleExhaust = ''
    await page.next()
    expect(told()).toEqual(['车排量只能输入数字', '车排量不能小于等于0'])
    page.car.vehicleExhaust = '1395'

    // One tap sends one request.
    await Promise.all([page.next(), page.next()])
    expect(timesAsked('premiumCal')).toBe(1)
    expect(asked('premiumCal')).toMatchObject({
      planCode: '0000',
      riskCode: '0801',
      renewInd: '0',
      cityCode: '130100',
      riskInfo: { mtplStatus: 1, motorStatus: 0, startTimeMtpl: start, startTimeMotor: '', kindList: [] },
      vehicle: { vehicleExhaust: '1395' },
      yzVehicle: { modelCode: page.car.vehicleNo },
    })
    expect(page.codes.value).not.toHaveProperty('renewalQuestion0802')

    await page.next()
    expect(told().at(-1)).toBe('请输入交强险校验码')
    const [sent] = [...demo.codes.values()]
    page.codes.value!.renewalAnswer0801 = sent
    await page.next()
    expect(asked('premiumCal')).toMatchObject({ renewalAnswer0801: sent, querySequenceNo0801: `0801${sent}` })
    const { route, query } = topPage.value!
    expect(route).toBe('/pages/index/accurateQuotation')
    expect(JSON.parse(query.data)).toMatchObject({
      NextForceStartDate: start,
      NextBusinessStartDate: '',
      list: [{ source: '7' }],
      transId: demo.directOffers[0].transId,
    })
  })

  it('can be asked again when its reply was lost', async () => {
    const page = await open('7', again)
    await pickModel(page)
    vi.mocked(fetch).mockRejectedValueOnce(new TypeError('lost'))
    prompts.toast = ''
    await page.next()
    expect(prompts.toast).not.toBe('')
    await page.next()
    expect(page.codes.value).toBeDefined()
  })
})

describe('the model of a car', () => {
  it.each([
    ['6', 'selectVehicleList', { vehicleHyCode: expect.stringContaining('HY'), fuelType: 'A', tonNumber: 0 }],
    ['14', 'queryCarModels', { vehicleNo: expect.stringContaining('ZF'), tonCount: '0' }],
    ['4', 'selectVehicleList', { vehicleNo: expect.any(String) }],
    ['3', 'getNewVehicleInfo', { vehicleNo: expect.any(String) }],
  ])('is the one that insurer %s knows', async (channelCode, path, taken) => {
    const page = await open(channelCode, found)
    await pickModel(page)
    expect(timesAsked(path)).toBe(1)
    expect(page.car).toMatchObject({ ...taken, purchasePrice: expect.any(Number) })
    // Told in tonnes by one of them.
    expect(Number(page.car.carLotEquQuality)).toBeGreaterThan(1000)
  })

  it('is looked for by what the insurer needs, and may not be found', async () => {
    const { unit, car } = await open('7', found)
    const { carVin } = car
    car.carVin = ''
    await unit.models.search()
    expect([prompts.toast, timesAsked('selectVehicleList')]).toEqual(['请输入车辆识别代号', 0])
    Object.assign(car, { carVin, moldName: '未知' })
    vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: null }))
    await unit.models.search()
    expect([prompts.toast, unit.models.isOpen]).toEqual(['暂无符合车型', false])
  })

  it('comes page by page from one insurer', async () => {
    const { unit, car } = await open('9', found)
    const { models } = unit
    await models.search()
    expect([models.found.length, models.isComplete]).toEqual([10, false])
    await models.more()
    expect([models.found.length, models.isComplete]).toEqual([11, true])
    await models.more()
    expect(timesAsked('chengtai/queryCarInfo')).toBe(2)
    models.take(models.found[10])
    expect(car.moldName).toMatch(/越野版$/)
    expect(Number(car.vehicleExhaust)).toBeGreaterThan(1000)
    await models.search()
    expect(asked('chengtai/queryCarInfo')).toMatchObject({ page: '1', brandName: car.moldName })
  })
})

describe('covers as older quotes have them', () => {
  async function openOlder(change?: Change, query: Record<string, string> = { icod: '1' }) {
    leave('3', change)
    navigateTo('/pages/index/choicePlanted', query)
    const page = runPage(useOlderCovers)
    await settled()
    const row = (name: string) => page.rows.value.find((row) => row.name === name)!
    return { ...page, row }
  }

  test('depend on the one for the car itself', async () => {
    const page = await openOlder(found)
    const { row, choose, waive, unit, turn } = page
    choose(row('划痕险'), 1)
    choose(row('指定修理厂'), 2)
    choose(row('玻璃单独破碎险'), 1)
    expect(row('划痕险')).toMatchObject({ amt: '2000', flag: 1, kindFlag: 1 })
    expect(row('指定修理厂')).toMatchObject({ glassType: 2, flag: 1, rate: '15' })
    choose(row('车辆损失险'), 0)
    const taken = () => page.rows.value.filter(isTaken).map(({ name }) => name)
    expect(taken()).toEqual(['第三者责任险'])
    choose(row('涉水险'), 1)
    expect(told().at(-1)).toBe('此险为车损的附加险，请投保车损再选择此险')
    waive(row('涉水险'))
    await settled()
    expect(told().at(-1)).toBe('请先选择主险再选择不计免赔')

    turn(unit.commercial, false)
    expect(taken()).toEqual([])
    choose(row('全车盗抢'), 1)
    expect(unit.commercial).toMatchObject({ isOn: true, start: '2024-05-11 00:00' })
  })

  test('go on alone, with the start that the price of the model tells', async () => {
    const page = await openOlder((quote) => {
      found(quote)
      quote.carRiskInfos.riskList = [{ name: '司机座位险', type: '3', amt: '10000', flag: 1, kindFlag: 0 }]
    })
    const { unit, row, turn, next, choose } = page
    turn(unit.commercial, false)
    turn(unit.commercial, true)
    expect(row('司机座位险')).toMatchObject({ amt: '10000', flag: 1 })
    await pickModel(page)
    expect(asked('/quote/getPrice').carRiskInfos.riskList).toHaveLength(11)
    expect(told()).toEqual(['车型可以投保'])
    expect(unit.commercial.start).toBe('2024-05-12 00:00')

    // Today at midnight is early enough here.
    unit.commercial.start = '2024-05-10 00:00'
    choose(row('司机座位险'), 0)
    next()
    expect(told().at(-1)).toBe('至少选择一种商业险')
    choose(row('第三者责任险'), 5)
    next()
    const { carRiskInfos } = directQuote.covered.read()!
    expect(carRiskInfos).toMatchObject({ motorStatus: 1, startTimeMotor: '2024-05-10 00:00' })
    expect(carRiskInfos.kindList).toBeUndefined()
    expect(carRiskInfos.riskList![1]).toMatchObject({ amt: 300_000, flag: 1, kindFlag: 1 })
  })
})
