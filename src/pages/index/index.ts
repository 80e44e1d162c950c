import { reactive, ref, shallowRef, watch } from 'vue'
import { carChannel, type Clause } from '@/carChannels'
import { openAgencyPage } from '@/components/directCars/agencyPages'
import { listedInsurers } from '@/components/directCars/insurerName'
import { readPhoto } from '@/components/directCars/readPhoto'
import { agencyOrigin, carServer } from '@/config'
import type { Plate } from '@/domain/cars/plates'
import { sameCode } from '@/domain/codes'
import { isVehicleNumber } from '@/domain/customers/vehicle'
import { found } from '@/domain/directCars/codes'
import { foundQuote, type Channel, type DirectQuote } from '@/domain/directCars/quote'
import { oneAtATime } from '@/domain/timing'
import { beginDirectQuote, directQuote } from '@/handover'
import { http, succeeded, wanted, type Envelope } from '@/http'
import { isOnTop, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { toast } from '@/prompts'
import { carService } from '@/services'
import { userInfo } from '@/session'
import { openWeb } from '@/web'

interface City {
  cityCode: string
  cityName: string
  /** What its plates begin with. */
  province: string
}

/** What plates begin with. The service calls Guizhou by its other name, which stands on no plate. */
export const provinces = [...'京津冀晋蒙辽吉黑沪苏浙皖闽赣鲁豫鄂湘粤桂琼陕甘青宁新渝川贵云藏港澳台']
const onPlates = (province: string) => (province === '黔' ? '贵' : province)

const mostSigns = 7
const noticeTime = 2000

/** Begins a quote of one insurer: who that is, where the car is insured, and its plate. */
export function useDirectStart(page: Page) {
  const service = carService(page)
  const once = oneAtATime()
  const state = ref<'loading' | 'failed' | 'ready'>('loading')
  const channels = shallowRef<Channel[]>([])
  const channel = shallowRef<Channel>()
  const cities = shallowRef<City[]>([])
  const city = shallowRef<City>()
  const plate = reactive<Plate>({ start: '京', body: '' })
  const keyboard = reactive({ shown: false, signs: true })
  /** What the keys have typed. A photo fills in the plate alone: the next key goes on from here. */
  let typed = ''
  /** What is read before the agent goes on to a partner's page. */
  const clause = shallowRef<Clause & { address: string }>()

  const rules = () => carChannel(channel.value?.channelCode)
  /** Partners ask for city and plate themselves. */
  const asksCar = () => typeof rules().web !== 'object'

  async function load() {
    const reply = await service.get<Channel[]>('/channelCity/queryChannel')
    state.value = reply?.data?.length ? 'ready' : 'failed'
    channels.value = reply?.data ?? []
    if (reply?.data) listedInsurers.value = reply.data
    if (channels.value.length) pickChannel(0)
  }

  function pickChannel(position: number) {
    const chosen = channels.value[position]
    if (chosen.channelCode === channel.value?.channelCode) return
    channel.value = chosen
    cities.value = []
    city.value = undefined
    if (asksCar()) void loadCities()
  }

  async function loadCities() {
    const asked = channel.value!
    const reply = await service.get<City[]>('/channelCity/queryCity', { channelCode: asked.channelCode })
    // Another insurer may have been chosen meanwhile.
    if (channel.value !== asked || !reply?.data) return
    cities.value = reply.data
    if (cities.value.length) pickCity(0)
  }

  function pickCity(position: number) {
    city.value = cities.value[position]
    plate.start = onPlates(city.value.province)
  }

  const openKeyboard = (signs: boolean) => Object.assign(keyboard, { shown: true, signs })

  /** A full plate takes the key in place of its last sign. */
  function type(key: string) {
    if (provinces.includes(key)) return void (plate.start = key)
    typed = typed.slice(0, mostSigns - 1) + key
    plate.body = typed
  }

  function erase() {
    typed = typed.slice(0, -1)
    plate.body = typed
  }

  async function photograph() {
    keyboard.shown = false
    const reading = await readPhoto<{ licenseNo: string }>(page, 'licensePlate', {}, '识别失败，请重新上传。')
    if (!reading?.licenseNo) return
    plate.start = reading.licenseNo[0]
    plate.body = reading.licenseNo.slice(1)
  }

  async function openPartner(web: { address: string; clause?: Clause }) {
    const reply = await service.get<string>(web.address, { agentCode: userInfo().agentCode })
    const address = wanted(reply, reply?.data)
    if (!address || !isOnTop(page)) return
    if (web.clause) clause.value = { ...web.clause, address }
    else openWeb(address)
  }

  function agree() {
    const { address } = clause.value!
    clause.value = undefined
    openWeb(address)
  }

  const readDocument = () =>
    openWeb(`${agencyOrigin}/norvane/pdf/pdf.html?file=${agencyOrigin}${clause.value!.document}`)

  async function next() {
    keyboard.shown = false
    const { web, salesCity: path } = rules()
    if (typeof web === 'object') return openPartner(web)
    if (!channel.value || !city.value) return toast('请选择投保地区')

    const { channelCode } = channel.value
    const { cityCode } = city.value
    const licenseNo = plate.start + plate.body
    const sales = path ? await service.get<string>(path, { cityCode }) : undefined
    if (path && !sales) return
    if (!isVehicleNumber(licenseNo)) return toast('车牌号不正确', { duration: noticeTime })
    if (web === 'agency') return openAgencyPage({ licenseNo, cityCode, channelCode }, '/pages/index/query_information')

    const served = await lookUp(licenseNo, cityCode)
    if (!served || !isOnTop(page)) return
    beginDirectQuote()
    directQuote.found.write(foundQuote(served, { cityCode, channelCode, salesCity: sales?.data }))
    const isKnown = Object.values(found).some((status) => sameCode(status, served.businessStatus))
    navigateTo(isKnown ? '/pages/index/query_information' : '/pages/index/perfectTravelInfo')
  }

  /** The service looks a car up in the same way whoever is to quote it. */
  async function lookUp(licenseNo: string, cityCode: string) {
    const call = http.post<Envelope<Partial<DirectQuote> & { statusMessage?: string }>>(
      carServer + '/quote/getPolicyHistory',
      { channelInfo: { channelName: '平安', type: '2' }, carInfo: { cityCode, licenseNo } },
    )
    const refuse = async (reason: string) => toast((await call)?.data.data?.statusMessage || reason)
    const reply = await page.during(succeeded(call, undefined, refuse))
    return wanted(reply, reply?.data)
  }

  page.onReady(() => void load())
  page.onHide(() => void (keyboard.shown = false))
  watch(asksCar, () => (keyboard.shown = false))

  const typing = { plate, keyboard, openKeyboard, type, erase, photograph: once(photograph) }
  const partner = { clause, agree, readDocument }
  return {
    state,
    load,
    channels,
    channel,
    pickChannel,
    cities,
    city,
    loadCities,
    pickCity,
    asksCar,
    typing,
    partner,
    next: once(next),
  }
}
