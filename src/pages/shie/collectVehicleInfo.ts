import { computed, reactive } from 'vue'
import { isRight, useRules } from '@/components/shie/rules'
import { useModelSearch } from '@/components/shie/useModelSearch'
import { useTyped } from '@/components/underWay'
import { sameCode } from '@/domain/codes'
import { readJson, writeJson } from '@/domain/json'
import { emptyQuoteForm, newCarPlate, type QuoteForm } from '@/domain/shie/quoteForm'
import { takeRecognized, type Recognized } from '@/domain/shie/recognized'
import { forgetOthers, uniteSame } from '@/domain/shie/stillTrue'
import { oneAtATime } from '@/domain/timing'
import { carQuote, carSettings, lastCity } from '@/handover'
import { navigateBack, navigateTo, redirectTo } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { toast } from '@/prompts'
import { vehicleLines } from './collectVehicleInfo/lines'
import { sectionsOf } from './collectVehicleInfo/sections'
import { useEarlierOrder } from './collectVehicleInfo/useEarlierOrder'

/** The car, its owner, the applicant and the insured: what a quote begins with. */
export function useVehicleInfo(page: Page) {
  const { licenseNo, orderId, dataEmit, type, ocrForm } = page.query
  const form = reactive(emptyQuoteForm())
  const isNewCar = computed(() => form.carInfo.licenseNo === newCarPlate)
  const covers = carSettings.covers.read()

  /** The car and the persons of whom the form may know more than it shows. */
  let known = emptyQuoteForm()
  const remember = () => void (known = readJson(writeJson(form)) as QuoteForm)
  /** Before anybody else reads the form: others may have been typed. */
  const settle = () => forgetOthers(form, known, covers)

  const { state, dictionary: rows, narrow, findOrder, loadOrder } = useEarlierOrder(page, form, remember)
  const dictionary = () => rows.value
  const searchModel = useModelSearch(page, form, dictionary)

  /** Goes on with the form as it was parked while photos were read. */
  function takePhotos() {
    Object.assign(form, carQuote.parkedForm.read())
    try {
      takeRecognized(form, type, readJson(ocrForm) as Recognized, covers)
    } catch {
      // Nothing was read.
    }
  }

  /** The quote of the board to which the agent may go back, also by the page that asks for a plate. */
  const before = carQuote.form.read()
  /** The next pages may have stored what is given up here. */
  const restore = () => before && carQuote.form.write(before)
  function leave() {
    restore()
    if (licenseNo || type) redirectTo('/pages/shie/index')
    else navigateBack()
  }
  const keep = useTyped(page, () => form, undefined, leave)

  page.onLoad(async () => {
    if (licenseNo) {
      carQuote.form.remove()
      form.carInfo.licenseNo = licenseNo
      narrow(lastCity.read()?.cityCode)
    }
    if (dataEmit) Object.assign(form, carQuote.form.read())
    keep()
    // What was read, and typed before, isn't kept anywhere else.
    if (type) takePhotos()
    // A plate alone tells nothing of its car.
    if (!licenseNo) remember()
    if (licenseNo && !isNewCar.value) await findOrder(licenseNo)
    if (orderId) await loadOrder()
    if (licenseNo || orderId) keep()
  })

  /** A new car has no plate yet; the one that was typed waits. */
  function chooseNewCar(isNew: boolean) {
    if (isNew === isNewCar.value) return
    const { carInfo } = form
    if (isNew) carInfo.tempLicenseNo = carInfo.licenseNo
    carInfo.licenseNo = isNew ? newCarPlate : carInfo.tempLicenseNo
  }

  function findModel() {
    settle()
    const { frameNo, autoModelName } = form.carInfo
    if (frameNo || autoModelName) searchModel()
    else toast('请输入车架号和品牌型号后查询')
  }

  function photograph(type: number) {
    hideBoard()
    settle()
    restore()
    carQuote.parkedForm.write(form)
    redirectTo('/pages/shie/discern/discern', { type: String(type), form: writeJson(form) })
  }

  const vehicle = vehicleLines(dictionary, {
    isNewCar: () => isNewCar.value,
    findOrder: oneAtATime()(() => findOrder(form.carInfo.licenseNo)),
    findModel,
  })
  const sections = sectionsOf(form, dictionary)
  const { isChecked, pass } = useRules(
    page,
    () =>
      isRight(vehicle, form.carInfo) &&
      sections.every(({ groups, entry, isAsked }) => !isAsked() || groups.every((lines) => isRight(lines, entry()))),
  )

  async function next() {
    if (!(await pass())) return
    settle()
    // The dates of the car before have gone.
    if (!(await pass())) return
    remember()
    uniteSame(form)
    const { carInfo } = form
    carInfo.defaultModelName = carInfo.autoModelName
    if (sameCode(carInfo.isTrans, 1)) carInfo.transDate = ''
    carQuote.parkedForm.remove()
    carQuote.form.write(form)
    navigateTo('/pages/shie/collectVehicleDetailInfo')
  }

  return {
    form,
    state,
    isNewCar,
    vehicle,
    sections,
    isChecked,
    loadOrder: () => loadOrder().then(keep),
    chooseNewCar,
    photograph,
    next: oneAtATime()(next),
  }
}
