import { beforeEach, describe, expect, it, vi } from 'vitest'
import { carChannel } from '@/carChannels'
import { insurerName, listedInsurers } from '@/components/directCars/insurerName'
import { carWith } from '@/domain/directCars/papers'
import { directQuote, webUrl } from '@/handover'
import { modelName } from '@/domain/directCars/models'
import { wholeQuote, type Car, type DirectQuote, type Persons } from '@/domain/directCars/quote'
import { quoteRequest } from '@/domain/directCars/requests'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { useDirectStart } from '@/pages/index/index'
import { useLicence } from '@/pages/index/perfectTravelInfo'
import { useFoundCar } from '@/pages/index/query_information'
import { takePictures } from '@/platform/camera'
import { hideBoard } from '@/platform/keyboard'
import { prompts } from '@/prompts'
import { carService } from '@/services'
import type { Demo } from '../demo'
import { notices, runPage, sentTo, settled, signIn, startApp } from './app'

vi.mock('@/platform/camera', () => ({ takePictures: vi.fn() }))
vi.mock('@/platform/picture', () => ({ readBase64: async (text: string) => text }))

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
})

const requested = () =>
  vi.mocked(fetch).mock.calls.map(([address]) => new URL(String(address)).pathname.slice('/2.0/carapp'.length))
const customersPlate = () => String(demo.vehicles[0].plateNo)

/** The next photo: the services see a picture in a text that begins like one. */
const photograph = (content = '') => {
  const path = Buffer.from([0xff, 0xd8, 0xff, ...Buffer.from(content)]).toString('base64')
  vi.mocked(takePictures).mockResolvedValueOnce([{ path, size: 9 }])
}

it('asks once for the names of insurers whom only the service knows, and again after a lost reply', async () => {
  listedInsurers.value = []
  const names = () => ['3', '6', '14', '99'].map(insurerName)
  demo.answer('/queryChannel', 'lost', 1)
  expect(names()).toEqual(['泰山', '', '', ''])
  await settled()
  names()
  await settled()
  expect(names()).toEqual(['泰山', '渤海', '珠峰', ''])
  expect(requested()).toHaveLength(2)
})

describe('the start of a direct quote', () => {
  async function start(channelCode = '3') {
    navigateTo('/pages/index/index')
    const unit = runPage(useDirectStart)
    await settled()
    unit.pickChannel(unit.channels.value.findIndex((channel) => channel.channelCode === channelCode))
    await settled()
    return unit
  }
  const type = ({ typing }: ReturnType<typeof useDirectStart>, plate: string) => [...plate].forEach(typing.type)

  it('hands on the car that it finds, for the chosen insurer and city', async () => {
    const unit = await start()
    directQuote.toCover.write(wholeQuote())
    unit.pickCity(1)
    type(unit, customersPlate())
    await unit.next()
    const found = directQuote.found.read() as DirectQuote
    expect(topPage.value?.route).toBe('/pages/index/query_information')
    expect(found).toMatchObject({ channelInfo: { channelCode: '3' }, isBJ: true, businessStatus: 1 })
    expect([found.carInfo.cityCode, found.carInfo.registerDate]).toEqual([
      '110100',
      expect.stringMatching(/^[\d-]{10}$/),
    ])
    expect(found.channelInfo).toEqual({ channelCode: '3' })
    expect(directQuote.toCover.read()).toBeUndefined()
  })

  it('asks for the licence of a car that nobody knows, and says why the service refuses one', async () => {
    const unit = await start()
    type(unit, '冀A12345')
    await unit.next()
    expect(topPage.value?.route).toBe('/pages/index/perfectTravelInfo')

    const refusing = await start()
    const usual = vi.mocked(fetch).getMockImplementation()!
    const answer = { code: 400, message: '失败', data: { statusMessage: '车辆已报废' } }
    vi.mocked(fetch).mockImplementation(async (address, init) =>
      String(address).endsWith('getPolicyHistory') ? Response.json(answer) : usual(address, init),
    )
    type(refusing, '冀A12345')
    await refusing.next()
    await settled()
    expect(prompts.toast).toBe('车辆已报废')
    Object.assign(answer, { code: 200, data: null })
    await refusing.next()
    expect(prompts.toast).toContain('系统异常')
  })

  it('types plates as they are written, and goes on behind a photo from what was typed before it', async () => {
    const unit = await start()
    const { plate, erase, photograph: take } = unit.typing
    unit.pickCity(3)
    expect(plate.start).toBe('贵')
    type(unit, 'A1234567')
    expect(plate.body).toBe('A123457')
    photograph()
    await take()
    expect(plate.start + plate.body).toMatch(/^[冀鲁]A/)
    erase()
    expect(plate.body).toBe('A12345')
  })

  it('asks insurer 7 where it sells before it looks at the plate', async () => {
    const unit = await start('7')
    unit.pickCity(3)
    await unit.next()
    expect(prompts.toast).toBe('该地区暂未开通')
    unit.pickCity(0)
    await unit.next()
    expect(prompts.toast).toBe('车牌号不正确')
    type(unit, customersPlate())
    await unit.next()
    expect(directQuote.found.read()).toMatchObject({ id: 'S130100' })
  })

  it('leaves the app for insurers who quote on web pages', async () => {
    const agency = await start('10')
    type(agency, '冀A12345')
    await agency.next()
    expect(webUrl.read()).toContain('&cityCode=130100&licenseNo=冀A12345&channelCode=10#/pages/index/query_information')

    const partner = await start('11')
    expect(partner.asksCar()).toBe(false)
    await partner.next()
    expect(topPage.value?.route).toBe('/pages/index/index')
    partner.partner.agree()
    expect([topPage.value?.route, webUrl.read()]).toEqual([
      '/pages/product/webTo',
      expect.stringContaining('/partner/'),
    ])
    expect(requested()).not.toContain('/quote/getPolicyHistory')
  })

  it('asks again for cities that did not come', async () => {
    demo.answer('/queryCity', 'refused', 2)
    const unit = await start('4')
    expect(unit.city.value).toBeUndefined()
    await unit.next()
    expect(prompts.toast).toBe('请选择投保地区')
    await unit.loadCities()
    expect(unit.city.value?.cityName).toBe('石家庄市')
  })
})

it.each(['3', '4', '6', '7', '9', '14'])('insurer %s knows the model of a car, and quotes it', async (channelCode) => {
  const service = carService(topPage.value!)
  const carInfo = {
    licenseNo: '冀A12345',
    moldName: '大众牌SVW71412KL',
    carVin: 'LSVAA2180N2123456',
    cityCode: '130100',
  }
  const quote = { ...wholeQuote({ carInfo }), channelInfo: { channelCode } }
  const { models, quotePath } = carChannel(channelCode)
  const { method, path, values } = models.request(quote, 1)
  const [model] = models.models((await service[method](path, values))!.data as never)
  expect(modelName(model)).toContain('帕萨特')
  Object.assign(quote.carInfo, models.taken(model))
  expect(quote.carInfo).toMatchObject({ purchasePrice: 189900, vehicleNo: expect.stringContaining('SVW71412KL') })

  quote.carRiskInfos = { motorStatus: 1, mtplStatus: 1, kindList: [{ kindCode: '051051', amount: '1000000' }] }
  const transId = (await service.post(quotePath, quoteRequest(quote)))!.data
  const price = await service.post<DirectQuote>('/quote/getPriceInfo', { transId, channelInfo: { channelCode } })
  const { fromId: quoteId } = price!.data!
  const told = (await service.get<DirectQuote>('/query/selectQuoteInfo', { quoteId }))!.data!
  expect(told.carInfo).toEqual(quote.carInfo)
  expect(told.carRiskInfos.quoteStatus).toBe(1)
  expect(Number(told.carRiskInfos.sumPremium)).toBeGreaterThan(1155)
})

it('insurer 14 tells masses in tonnes or kilograms, and leaves what it doesn’t tell to the licence', () => {
  const { taken } = carChannel('14').models
  expect(taken({ completeKerbMass: 1.005 })).toMatchObject({ carLotEquQuality: 1005 })
  expect(taken({ completeKerbMass: '1350' })).toMatchObject({ carLotEquQuality: '1350' })
  expect(Object.keys(taken({ seat: '' }))).not.toContain('seatCount')
})

it('the page with last year’s policy takes over an edited customer', () => {
  directQuote.found.write({ ...wholeQuote(), autoAppClient: { name: '张伟', phone1: '1' } })
  navigateTo('/pages/index/query_information')
  const { chooseCovers } = runPage(useFoundCar)
  const edit = topPage.value!.offered.khInfoSub as (values: object) => void
  edit({ phone1: '13900000001' })
  chooseCovers()
  expect(directQuote.toCover.read()?.autoAppClient).toEqual({ name: '张伟', phone1: '13900000001' })
  expect(directQuote.found.read()).toBeUndefined()
})

describe('the licence of a car', () => {
  const known: Partial<Car> = { licenseNo: '冀A12345', seatCount: '7', vehicleType: 'H01', cityCode: '130100' }
  const typed = {
    ownerName: '张伟',
    licenseNo: '冀A12345',
    moldName: '大众牌SVW71412KL',
    carVin: 'LSVAA2180N2123456',
    engineNo: 'EA1',
    registerDate: '2024-05-10',
  }

  async function open(channelCode: string, car = known, isChange = false, carPersonInfo: Persons = {}) {
    const channelInfo = { channelCode }
    directQuote.found.write(
      isChange
        ? { navSource: 'x', car_change: car, channelInfo }
        : wholeQuote({ carInfo: car, carPersonInfo, channelInfo }),
    )
    navigateTo('/pages/index/perfectTravelInfo')
    const unit = runPage(useLicence)
    await settled()
    return unit
  }

  async function save({ save }: ReturnType<typeof useLicence>) {
    vi.useFakeTimers()
    const saved = save()
    await vi.advanceTimersByTimeAsync(3000)
    await saved
    vi.useRealTimers()
  }

  it('is typed anew for a quote, and keeps what the agent leaves out', async () => {
    const unit = await open('3')
    expect(unit.car).toMatchObject({ licenseNo: '', seatCount: '', vehicleType: 'H01', userNature: '211' })
    Object.assign(unit.car, typed)
    await save(unit)
    expect(topPage.value?.route).toBe('/pages/index/query_information')
    const { carInfo } = directQuote.found.read() as DirectQuote
    expect(carInfo).toMatchObject({ ...typed, seatCount: '7', vehicleType: 'H01', cityCode: '130100' })
  })

  it('has the persons named anew for an owner whom nobody has entered', async () => {
    const persons = { ownerName: typed.ownerName, insuredName: '王芳' }
    for (const ownerName of [typed.ownerName, '赵磊']) {
      const unit = await open('3', known, false, persons)
      Object.assign(unit.car, typed, { ownerName })
      await save(unit)
      const { carPersonInfo } = directQuote.found.read() as DirectQuote
      expect(carPersonInfo).toEqual(ownerName === '赵磊' ? {} : persons)
    }
  })

  it('takes colour and kind of the plate from the plate', async () => {
    const unit = await open('4')
    const codes = (licenseNo: string) => {
      unit.car.licenseNo = licenseNo
      return [unit.car.licenseColor, unit.car.licenseType]
    }
    expect(codes('冀AD12345')).toEqual(['52', '52'])
    expect(codes('冀A8K21M')).toEqual(['01', '02'])
    unit.car.licenseColor = '02'
    expect(codes('冀A8K21N')).toEqual(['02', '02'])
    // Most insurers ask for the colour alone.
    const before = { licenseNo: '冀AD12345', licenseColor: '52', licenseType: '52', fuelType: 'C' }
    expect(carWith(before, { licenseNo: '冀A8K21M', licenseColor: '01' })).toMatchObject({
      licenseType: undefined,
      fuelType: undefined,
    })
  })

  it.each<[string, read: Partial<Car>, left: Partial<Car>]>([
    ['another car whose number can’t be read', { licenseNo: '冀B99999' }, { carVin: '', engineNo: '', seatCount: '' }],
    [
      'another car',
      { carVin: 'LSVAA2180N2999999', ownerName: '张伟' },
      { seatCount: '', ownerIdCard: '1', vehicleType: 'A01' },
    ],
    [
      'the same car',
      { carVin: typed.carVin, licenseNo: '冀B99999', vehicleType: '轿车' },
      { engineNo: 'EA1', seatCount: '7', vehicleType: 'H01' },
    ],
    [
      'the same car, whose frame number was wrong',
      { carVin: 'LSVAA2180N2999999', engineNo: 'EA1' },
      { seatCount: '7' },
    ],
  ])('mixes no cars when it is photographed: %s', async (_, read, left) => {
    const unit = await open('7', { ...known, ...typed, ownerIdCard: '1' }, true)
    photograph()
    const usual = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementation(async (address, init) =>
      String(address).endsWith('LicenseRecognition') ? Response.json({ code: 200, data: read }) : usual(address, init),
    )
    await unit.photograph()
    expect(unit.car).toMatchObject({ ...read, ...left })
  })

  it.each([[null], [{}], [{ carVin: '', engineNo: null }]])('isn’t read from a photo that tells %j', async (data) => {
    const unit = await open('3', { ...known, ...typed }, true)
    photograph()
    vi.mocked(fetch).mockImplementation(async () => Response.json({ code: 200, data }))
    await unit.photograph()
    expect([prompts.toast, unit.car.carVin]).toEqual(['识别失败，请重新上传。', typed.carVin])
  })

  it('keeps what was typed before a photo, but no codes of the car that was looked up, if that is another one', async () => {
    const unit = await open('3')
    unit.car.seatCount = '5'
    photograph()
    await unit.photograph()
    expect(unit.car).toMatchObject({ carVin: expect.stringMatching(/./), seatCount: '5', vehicleType: 'A01' })
  })

  it('takes nothing that is left out from another car that the service knows', async () => {
    const unit = await open('3', { ...known, carVin: 'LSVAA2180N2999999' })
    Object.assign(unit.car, typed)
    await save(unit)
    const { carInfo } = directQuote.found.read() as DirectQuote
    expect(carInfo).toMatchObject({ ...typed, seatCount: '' })
    expect(carInfo).not.toHaveProperty('fuelType')
  })

  it.each(['changed', 'quoted'])(
    'is asked for its date anew when another car was typed over one to be %s',
    async (how) => {
      const unit = await open('3', { ...known, ...typed }, how === 'changed')
      const saved = () => sentTo('/vehicle/updateVehicle').map(({ registerDate }) => registerDate)
      if (how === 'quoted') {
        Object.assign(unit.car, typed)
        await save(unit)
        navigateBack()
      }
      const before = saved()
      Object.assign(unit.car, { carVin: 'LSVAA2180N2999999', engineNo: 'EA2' })
      await save(unit)
      expect([notices.at(-1), saved()]).toEqual(['请完善车辆信息中：注册日期', before])
      // Both may have been registered on the same day.
      unit.car.registerDate = typed.registerDate
      await save(unit)
      expect(saved()).toEqual([...before, typed.registerDate])
    },
  )

  it('goes back to the cover page when it is changed there', async () => {
    navigateTo('/pages/index/choicePlantedNew')
    const unit = await open('7', { ...known, ...typed, ownerIdCard: '130104197911080032' }, true)
    // The seats that the agent is still typing are those of the car before.
    const field = document.body.appendChild(document.createElement('input'))
    field.onblur = () => void (unit.car.seatCount = '5')
    field.focus()
    photograph('other')
    await unit.photograph()
    hideBoard()
    expect(unit.car).toMatchObject({ seatCount: '', carVin: expect.not.stringMatching(typed.carVin), ownerIdCard: '' })
    unit.car.ownerIdCard = '130102198805120020'
    unit.car.ownerName = '李娜'
    await save(unit)
    expect(topPage.value?.route).toBe('/pages/index/choicePlantedNew')
    expect(directQuote.changedCar.read()).toMatchObject({ ownerName: '李娜', seatCount: '' })
  })

  it('is taken along by an agent who goes back before the notice has gone', async () => {
    navigateTo('/pages/index/choicePlantedNew')
    const unit = await open('3', { ...known, ...typed }, true)
    vi.useFakeTimers()
    const saved = unit.save()
    await vi.advanceTimersByTimeAsync(500)
    navigateBack()
    await vi.advanceTimersByTimeAsync(3000)
    await saved
    expect([topPage.value?.route, directQuote.changedCar.read()]).toMatchObject([
      '/pages/index/choicePlantedNew',
      typed,
    ])
  })

  it.each([
    ['3', {}, { carVin: '' }, '请完善车辆信息中：车辆识别代号'],
    ['3', {}, { carVin: 'LSV***56' }, '请检查车辆信息中：车辆识别代号'],
    ['3', {}, { seatCount: '0' }, '车辆信息中：核定载客量不能输入0'],
    ['3', {}, { tonCount: '1.5' }, '车辆信息中：核定载质量只能输入整数'],
    ['7', {}, {}, '请完善车辆信息中：车主身份证号'],
    ['7', {}, { ownerIdCard: '130102198805129860' }, '请检查车辆信息中：车主身份证号'],
    ['14', {}, {}, '请完善车辆信息中：整备质量(千克)'],
    ['14', { cityCode: '110100' }, {}, '请完善车辆信息中：来历凭证编号'],
  ])('insurer %s wants it complete: %j %j', async (channel, city, answers, fault) => {
    const unit = await open(channel, { ...known, ...city })
    Object.assign(unit.car, typed, answers)
    await unit.save()
    expect(prompts.toast).toBe(fault)
    expect(requested()).not.toContain('/vehicle/updateVehicle')
  })

  it.each([
    ['a company', '91130102MA0ABCDE1X', true],
    ['an office', '11130000000217041K', true],
    ['a person with a wrong digit', '130104197911080033', false],
  ])('takes the number of whoever owns the car: %s', async (_, ownerIdCard, isTaken) => {
    const unit = await open('7')
    Object.assign(unit.car, typed, { ownerIdCard })
    await save(unit)
    expect(requested().includes('/vehicle/updateVehicle')).toBe(isTaken)
  })

  it('waits for the lists of codes', async () => {
    demo.answer('/selectDict', 'refused', 1)
    const unit = await open('9')
    Object.assign(unit.car, typed)
    await unit.save()
    expect(prompts.toast).toBe('车辆种类没有加载成功，请稍后再提交')
    await save(unit)
    expect(directQuote.found.read()).toMatchObject({ carInfo: { fuelType: 'A', carInsuredRelation: '1' } })
  })
})
