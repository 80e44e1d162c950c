import { reactive, ref, shallowRef } from 'vue'
import { relay } from '@/components/shie/relay'
import { isRight, useRules } from '@/components/shie/rules'
import { useModelSearch } from '@/components/shie/useModelSearch'
import { autoSarverIP } from '@/config'
import { readJson, writeJson } from '@/domain/json'
import { takeOrder, type EarlierOrder } from '@/domain/shie/earlierOrder'
import { emptyQuoteForm, newCarPlate, type Party } from '@/domain/shie/quoteForm'
import { takeRecognized, type Recognized } from '@/domain/shie/recognized'
import { dictionaryOf } from '@/domain/shie/settings'
import { carQuote, carSettings, lastCity } from '@/handover'
import { $http, succeeded, type Envelope } from '@/http'
import { navigateTo, redirectTo } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { toast } from '@/prompts'
import { organizationLines, partyLines, vehicleLines } from './collectVehicleInfo/lines'

/** Whom the form asks about. The `type` tells the page that reads photos whose they are; that of the car is 1. */
const parties = [
  { record: 'ownerInfo', type: 2, title: '车主信息', who: '车主' },
  { record: 'applicantInfo', type: 3, title: '投保人', who: '投保人', same: 'sameToCarOwner', sameAs: '同车主' },
  { record: 'insuredInfo', type: 4, title: '被保人', who: '被保人', same: 'sameToApplicant', sameAs: '同投保人' },
] as const

/** The car, its owner, the applicant and the insured: what a quote begins with. */
export function useVehicleInfo(page: Page) {
  const { licenseNo, orderId, dataEmit, type, ocrForm } = page.query
  const form = reactive(emptyQuoteForm())
  const state = ref<'loading' | 'failed' | 'ready'>(orderId ? 'loading' : 'ready')
  const isNewCar = ref(licenseNo === newCarPlate)
  const rows = shallowRef(carSettings.dictionary.read() ?? [])
  const dictionary = () => rows.value
  const searchModel = useModelSearch(page, form, dictionary)

  function narrow(cityCode?: string) {
    if (cityCode) rows.value = dictionaryOf(rows.value, cityCode)
  }

  /** The codes are named before the dictionary is narrowed: the order may have some that its province doesn't offer. */
  function fill(order: EarlierOrder) {
    takeOrder(form, order, rows.value)
    narrow(order.bizInfo?.cityCode)
  }

  async function findOrder(plate = '') {
    if (plate.length < 7 || plate.length > 9) return page.tell('请输入正确的车牌号')
    const city = lastCity.read()?.cityCode || '130100'
    const address = `${autoSarverIP}/shie/api/orderDetailByLicenseNOAndCityCode/${city}/${encodeURIComponent(plate)}`
    const tellUnknown = () => page.tell('未查询到该车牌信息，请拍照识别或者人工输入')
    const reply = await page.during(succeeded($http.get<Envelope<EarlierOrder>>(address), undefined, tellUnknown))
    if (reply?.data) fill(reply.data)
    else if (reply) tellUnknown()
  }

  async function loadOrder() {
    const answer = await relay(page).get<EarlierOrder>(`orderDetail/${encodeURIComponent(orderId)}`)
    if (answer?.data) fill(answer.data)
    state.value = answer?.data ? 'ready' : 'failed'
  }

  /** Goes on with the form as it was parked while photos were read. */
  function takePhotos() {
    Object.assign(form, carQuote.parkedForm.read())
    try {
      takeRecognized(form, type, readJson(ocrForm) as Recognized)
    } catch {
      // Nothing was read.
    }
  }

  page.onLoad(() => {
    if (licenseNo) {
      carQuote.form.remove()
      form.carInfo.licenseNo = licenseNo
      narrow(lastCity.read()?.cityCode)
      if (!isNewCar.value) findOrder(licenseNo)
    }
    if (orderId) loadOrder()
    if (dataEmit) Object.assign(form, carQuote.form.read())
    if (type) takePhotos()
  })

  page.onBackPress(() => {
    if (!licenseNo && !type) return
    redirectTo('/pages/shie/index')
    return true
  })

  /** A new car has no plate yet; the one that was typed waits. */
  function chooseNewCar(isNew: boolean) {
    if (isNew === isNewCar.value) return
    const { carInfo } = form
    if (!isNew) carInfo.licenseNo = carInfo.tempLicenseNo
    else if (carInfo.licenseNo !== newCarPlate) carInfo.tempLicenseNo = carInfo.licenseNo
    if (isNew) carInfo.licenseNo = newCarPlate
    isNewCar.value = isNew
  }

  function findModel() {
    const { frameNo, autoModelName } = form.carInfo
    if (frameNo || autoModelName) searchModel()
    else toast('请输入车架号和品牌型号后查询')
  }

  function photograph(type: number) {
    hideBoard()
    carQuote.parkedForm.write(form)
    redirectTo('/pages/shie/discern/discern', { type: String(type), form: writeJson(form) })
  }

  const vehicle = vehicleLines(dictionary, {
    isNewCar: () => isNewCar.value,
    findOrder: ({ licenseNo }) => findOrder(licenseNo),
    findModel,
  })
  const sections = parties.map((party) => ({
    ...party,
    groups: [
      partyLines(dictionary, party.who),
      // Nobody is asked who answers for the owner.
      ...('same' in party ? [organizationLines(dictionary, party.who)] : []),
    ],
    entry: () => form[party.record] as Party,
    isAsked: () => !('same' in party && form[party.same]),
  }))

  const { isChecked, pass } = useRules(
    page,
    () =>
      isRight(vehicle, form.carInfo) &&
      sections.every(({ groups, entry, isAsked }) => !isAsked() || groups.every((lines) => isRight(lines, entry()))),
  )

  async function next() {
    if (!(await pass())) return
    const { carInfo, ownerInfo, applicantInfo } = form
    carInfo.defaultModelName = carInfo.autoModelName
    if (form.sameToCarOwner) applicantInfo.name = ownerInfo.name
    carQuote.parkedForm.remove()
    carQuote.form.write(form)
    navigateTo('/pages/shie/collectVehicleDetailInfo')
  }

  return { form, state, isNewCar, vehicle, sections, isChecked, loadOrder, chooseNewCar, photograph, next }
}
