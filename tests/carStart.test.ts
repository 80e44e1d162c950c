import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import CodeCard from '@/components/shie/CodeCard.vue'
import type { Challenge } from '@/components/shie/relay'
import { readJson } from '@/domain/json'
import { emptyQuoteForm } from '@/domain/shie/quoteForm'
import { carQuote, carSettings, lastCity, lastPlates } from '@/handover'
import { navigateTo, pressBack, topPage } from '@/navigator'
import { pageKey } from '@/page'
import { useQuoteStart } from '@/pages/shie/index'
import { usePapers } from '@/pages/shie/discern/discern'
import { useInspectionCodes } from '@/pages/shie/vehicle/vehicle'
import { useModelSearch } from '@/pages/shie/vehicleModel/vehicleModel'
import { takePictures } from '@/platform/camera'
import { requestPermissions } from '@/platform/permissions'
import { currentCity } from '@/platform/place'
import { prompts } from '@/prompts'
import type { Demo } from '../demo'
import { insurerConfigs } from '../demo/cars/settings'
import { runPage, sentTo, settled, signIn, startApp } from './app'

vi.mock('@/platform/permissions', () => ({ requestPermissions: vi.fn(async () => 1) }))
vi.mock('@/platform/place', () => ({ currentCity: vi.fn() }))
vi.mock('@/platform/camera', () => ({ takePictures: vi.fn() }))
vi.mock('@/platform/picture', () => ({ readBase64: async (text: string) => text }))
vi.mock('@/frame/dialog', () => ({ openDialog: async () => true, closeDialog() {} }))

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  carSettings.insurers.write(insurerConfigs)
})

describe('the start of a quote', () => {
  const baoding = { cityName: '保定市', cityCode: '130600' }

  async function start() {
    navigateTo('/pages/shie/index')
    const unit = runPage(useQuoteStart)
    await settled()
    return unit
  }
  const type = ({ typing }: ReturnType<typeof useQuoteStart>, keys: string) => [...keys].forEach(typing.type)

  it('is where the agent quoted last, or else where they are, if they let the app look', async () => {
    vi.mocked(currentCity).mockResolvedValue('济南市')
    carQuote.parkedForm.write(emptyQuoteForm())
    vi.mocked(requestPermissions).mockResolvedValueOnce(0)
    expect((await start()).city.value).toBeUndefined()
    expect(carQuote.parkedForm.read()).toBeUndefined()

    demo.carQuotes = []
    const { city, typing, partners } = await start()
    expect([city.value?.cityName, typing.plate.start]).toEqual(['济南市', '鲁'])
    expect(partners.value.map(({ companyName }) => companyName)).toEqual([
      ...['大地', '国寿财', '平安', '人保', '太平洋', '阳光'],
    ])

    lastCity.write(baoding)
    expect((await start()).city.value?.cityName).toBe('保定市')
  })

  it('leaves what the agent has chosen when an answer comes late', async () => {
    let tell: (city: string) => void = () => {}
    vi.mocked(currentCity).mockReturnValue(new Promise((resolve) => (tell = resolve)))
    demo.carQuotes = []
    const first = await start()
    type(first, '京')
    tell('济南市')
    await settled()
    expect([first.city.value?.cityName, first.typing.plate.start]).toEqual(['济南市', '京'])

    lastCity.remove()
    const second = await start()
    second.pickCity(1)
    tell('济南市')
    await settled()
    expect([second.city.value?.cityName, lastCity.read()?.cityName]).toEqual(['保定市', '保定市'])
  })

  it.each([
    ['鲁A123456', '鲁A12345'],
    ['新AD123456', '新AD12345'],
    ['冀A12345DF', '冀A12345D'],
    ['鲁', '新车'],
  ])('typed as %s it is for %s', async (keys, licenseNo) => {
    lastCity.write(baoding)
    const unit = await start()
    unit.typing.openKeyboard(false)
    type(unit, keys)
    expect(unit.typing.keyboard.shown).toBe(keys === '鲁')
    unit.start()
    expect(topPage.value).toMatchObject({ route: '/pages/shie/collectVehicleInfo', query: { licenseNo } })
  })

  it.each([
    ['goes on to what follows the province, where that was tapped', true],
    ['stays on the provinces, where these were', false],
  ])('with a keyboard that was open before the city is known %s', async (_, signs) => {
    navigateTo('/pages/shie/index')
    const { typing } = runPage(useQuoteStart)
    typing.openKeyboard(signs)
    expect(typing.keyboard).toEqual({ shown: true, signs: false })
    await settled()
    expect([typing.plate.start, typing.keyboard.signs]).toEqual(['冀', signs])
  })

  it('remembers three plates, and wants a city and insurers', async () => {
    lastCity.write(baoding)
    for (const plate of ['冀A11111', '冀A22222', '冀A11111', '', '冀A44444']) {
      const unit = await start()
      type(unit, plate)
      unit.start()
    }
    expect(lastPlates.read()).toEqual(['冀A44444', '新车', '冀A22222'])

    vi.mocked(requestPermissions).mockResolvedValueOnce(0)
    const nowhere = await start()
    nowhere.start()
    expect(prompts.toast).toBe('请选择投保城市')
    carSettings.insurers.write([])
    const tell = vi.spyOn(topPage.value!, 'tell')
    nowhere.start()
    expect(tell).toHaveBeenCalledWith('未配置车险投保相关配置')
    expect(topPage.value!.route).toBe('/pages/shie/index')
  })
})

describe('the search for a model', () => {
  function search(catList: object) {
    const take = vi.fn()
    for (const route of ['/pages/shie/collectVehicleInfo', '/pages/shie/supplier']) {
      navigateTo(route)
      topPage.value!.offer({ takeModel: take })
    }
    navigateTo('/pages/shie/vehicleModel/vehicleModel', { catList: JSON.stringify(catList) })
    return { ...runPage(useModelSearch), take }
  }

  it('gives the picked one to all pages below, once', async () => {
    const { models, pick, take } = search({ brand: '大众帕萨特' })
    await vi.waitFor(() => expect(models.value).toHaveLength(3))
    pick(models.value[1])
    pick(models.value[1])
    expect(take.mock.calls).toEqual([[models.value[1]], [models.value[1]]])
    expect(topPage.value!.route).toBe('/pages/shie/supplier')
  })

  it('asks again with the code that the platform wants, until the next search', async () => {
    const account = insurerConfigs.find(({ companyCode }) => companyCode === 9803)!.defaultAccountInfo
    const {
      models,
      challenge,
      query,
      isAnswering,
      answer,
      search: searchAnew,
    } = search({
      brand: '本田',
      configId: account.apiConfigId,
    })
    await vi.waitFor(() => expect(challenge.value?.verificationCodeType).toBe(1))
    isAnswering.value = true
    const before = challenge.value
    await answer('000000')
    expect([challenge.value === before, isAnswering.value, models.value]).toEqual([false, true, []])

    demo.codes.set(`车险平台 ${demo.agents[0].agentCode}`, '123456')
    await answer('123456')
    expect([challenge.value, models.value.length]).toEqual([undefined, 2])

    query.brand = '丰田'
    await searchAnew()
    expect(vi.mocked(fetch).mock.lastCall![0]).not.toContain('rpaCode')
    expect([models.value, isAnswering.value]).toEqual([[], false])
  })

  it('hands the platform its challenge back as it came to have the code sent', async () => {
    navigateTo('/pages/shie/vehicleModel/vehicleModel')
    const page = topPage.value!
    const place = (page.surface.value = document.createElement('div'))
    const challenge = { verificationCodeType: 1, session: 's', supplier: null }
    const app = createApp(() => h(CodeCard, { challenge: readJson(JSON.stringify(challenge)) as Challenge }))
    app.provide(pageKey, page).mount(place)
    place.querySelector<HTMLElement>('.link')!.click()
    await settled()
    expect(sentTo('/sendCode')).toEqual([challenge])
    app.unmount()
  })

  it('shows nothing of the search before when it fails', async () => {
    const { models, state, search: searchAnew } = search({ brand: '大众' })
    await vi.waitFor(() => expect(models.value).toHaveLength(3))
    demo.answer('/getCarModelInfo', 'lost', 1)
    await searchAnew()
    expect([models.value, state.value]).toEqual([[], 'failed'])
  })
})

test('a page that takes no codes tells that the platform wants one', async () => {
  navigateTo('/pages/shie/vehicle/vehicle')
  const tell = vi.spyOn(topPage.value!, 'tell')
  const challenge = { code: 1000, message: '请先登录', data: { verificationCodeType: 1 } }
  vi.mocked(fetch).mockResolvedValueOnce(Response.json(challenge))
  runPage(useInspectionCodes)
  await settled()
  expect(tell).toHaveBeenCalledWith('请先登录')
})

describe('papers on photos', () => {
  /** A picture that the demo reads, as base64 text. */
  const picture = { path: btoa('\xff\xd8\xff photo'), size: 9 }

  function open(type: string) {
    const form = { ...emptyQuoteForm(), sameToCarOwner: false }
    Object.assign(form.ownerInfo, { name: '张伟', mobile: '13900000001' })
    Object.assign(form.applicantInfo, { name: '李静', mobile: '13900000002', address: '学院路1号' })
    Object.assign(form.carInfo, { licenseNo: '冀A12345', engineNo: 'EA1' })
    navigateTo('/pages/shie/discern/discern', { type, form: JSON.stringify(form) })
    return runPage(usePapers)
  }
  const take = ({ choose, tiles }: ReturnType<typeof usePapers>, type: string) => {
    vi.mocked(takePictures).mockResolvedValueOnce([picture])
    const tile = Object.values(tiles)
      .flat()
      .find((tile) => tile.type === type)!
    void choose(tile)
    return tile
  }
  const handedBack = () => JSON.parse(topPage.value!.query.ocrForm)

  it('tell what they show, and nothing of whom the form knows', async () => {
    const unit = open('3')
    take(unit, '24')
    await vi.waitFor(() => expect(unit.papers.ownerInfo.idCard).toBeTruthy())
    unit.papers.ownerInfo.address = ''
    pressBack()
    const { ownerInfo, carInfo } = handedBack()
    expect(carInfo).toEqual({})
    expect(ownerInfo).toMatchObject({ name: unit.papers.ownerInfo.name, nation: '汉' })
    expect(ownerInfo).not.toHaveProperty('address')
    expect(ownerInfo).not.toHaveProperty('mobile')
    expect(lastPlates.read()).toEqual(['冀A12345'])
  })

  it('are given up only knowingly where no form waits for them', async () => {
    open('0').papers.carInfo.engineNo = 'EA1'
    pressBack()
    expect(topPage.value!.route).toBe('/pages/shie/discern/discern')
    prompts.questions.shift()!.resolve(true)
    await vi.waitFor(() => expect(topPage.value!.route).toBe('/pages/shie/index'))
  })

  it('say nothing once their photo is taken away, however late they are read', async () => {
    const unit = open('1')
    let reply: (reply: Response) => void = () => {}
    vi.mocked(fetch).mockReturnValueOnce(new Promise((resolve) => (reply = resolve)))
    const tile = take(unit, '3')
    await vi.waitFor(() => expect(unit.isReading.value).toBe(true))
    unit.remove(tile)
    expect([unit.isReading.value, unit.papers.carInfo.engineNo]).toEqual([false, ''])
    reply(Response.json({ code: 200, data: { licenseNo: '冀A99999', usageAttribute: 1 } }))
    await settled()
    expect(unit.papers.carInfo).toMatchObject({ licenseNo: '', usageAttributeLabel: '' })
  })

  it.each([
    ['are refused', { code: 400, message: '服务拒绝了这次请求' }, '服务拒绝了这次请求'],
    ['tell nothing', { code: 200 }, '未识别到证件，请重新拍摄或者人工输入'],
    [
      'have no word that can be read',
      { code: 200, data: { orgCompanyName: null } },
      '未识别到证件，请重新拍摄或者人工输入',
    ],
  ])('can be typed where the photos %s', async (_, answer, reason) => {
    const unit = open('4')
    vi.mocked(fetch).mockResolvedValueOnce(Response.json(answer))
    const tell = vi.spyOn(topPage.value!, 'tell')
    const tile = take(unit, '26')
    await vi.waitFor(() => expect(tell).toHaveBeenCalledWith(reason))
    await vi.waitFor(() => expect(unit.isReading.value).toBe(false))
    expect(tile.photo).toBe(picture.path)
    unit.papers.conformity.orgCompanyName = '启程物流'
    unit.goOn()
    expect(handedBack().conformity).toEqual({ orgCompanyName: '启程物流' })
  })
})
