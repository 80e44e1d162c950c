import { computed, reactive, ref, shallowRef } from 'vue'
import { promptFor } from '@/components/shie/challenge'
import { relay, type Challenge } from '@/components/shie/relay'
import { sameCode } from '@/domain/codes'
import type { CarModel, ModelQuery } from '@/domain/shie/carModel'
import { choiceOf, pickModel } from '@/domain/shie/insurers'
import { buyAgain, catalogueQuery, type NonCarCatalogue, type NonCarPlan } from '@/domain/shie/nonCar'
import { emptyQuoteForm } from '@/domain/shie/quoteForm'
import type { ChosenInsurer } from '@/domain/shie/quotes'
import { carQuote, carSettings, lastCity } from '@/handover'
import { isOnTop, navigateTo, redirectTo } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { toast } from '@/prompts'

/** What this page offers to those that it opens. */
export interface InsurerPage {
  takeModel: (model: CarModel) => void
  takePlans: (plans: NonCarPlan[]) => void
}

/** Who is to quote, through which sales account and on what terms. */
export function useInsurers(page: Page) {
  const form = carQuote.form.read() ?? emptyQuoteForm()
  const covers = carSettings.covers.read() ?? []
  const dictionary = carSettings.dictionary.read() ?? []
  const configs = carSettings.insurers.read() ?? []

  /** Those of all cities: what is decided about one stays when the city is changed and changed back. */
  const all = reactive(configs.map((config) => choiceOf(config, form.carInfo, covers))) as ChosenInsurer[]
  const cities = [...new Set(configs.map(({ cityName }) => cityName))]
  const city = ref(lastCity.read()?.cityName ?? '')
  const insurers = computed(() => all.filter(({ cityName }) => cityName === city.value))

  function changeCity(name: string) {
    city.value = name
    const [first] = insurers.value
    if (!first) return
    const { cityName, cityCode, defaultLicensePrefix } = first
    lastCity.write({ cityName, cityCode, privinceAlias: defaultLicensePrefix })
    form.cityCode = cityCode
    for (const insurer of insurers.value) insurer.checked = false
  }
  changeCity(city.value)

  /** For whom another page is open. */
  let served: ChosenInsurer

  function searchModel(insurer: ChosenInsurer) {
    served = insurer
    const { autoModelName, frameNo, engineNo, licenseNo, firstRegisterDate } = insurer.carInfo ?? form.carInfo
    const query: ModelQuery = {
      brand: autoModelName,
      vehicleFrameNo: frameNo,
      engineNo,
      licenseNo,
      firstRegisterDate,
      configId: insurer.defaultAccountInfo.apiConfigId,
    }
    navigateTo('/pages/shie/vehicleModel/vehicleModel', { catList: JSON.stringify(query) })
  }

  /** The platform wants a code before it tells what else the insurer sells. */
  const challenge = shallowRef<Challenge>()

  async function openNonCar(insurer: ChosenInsurer, code?: string) {
    challenge.value = undefined
    const query = catalogueQuery(form, insurer, code)
    const answer = await relay(page, { takesCodes: true }).get<NonCarCatalogue>('getNoCarProductList', query)
    if (!answer || !isOnTop(page)) return
    served = insurer
    if (answer.challenge) {
      if (await page.ask({ text: promptFor(answer.challenge) })) challenge.value = answer.challenge
      return
    }
    const { productTypes = [], message } = answer.data ?? {}
    if (!productTypes.length) return toast(message || '未设置非车信息')
    carQuote.nonCar.write(buyAgain(productTypes, insurer.selectedNoCarPlanList))
    navigateTo('/pages/shie/noCarProduct')
  }
  const answerChallenge = (code: string) => openNonCar(served, code)

  /** Two insurers may be reached through one account, which buys for both. */
  function takePlans(plans: NonCarPlan[]) {
    const { apiConfigId } = served.defaultAccountInfo
    for (const insurer of insurers.value)
      if (sameCode(insurer.defaultAccountInfo.apiConfigId, apiConfigId)) insurer.selectedNoCarPlanList = plans
  }

  page.offer({
    takeModel: (model) => pickModel(served, form.carInfo, model, { covers, dictionary }),
    takePlans,
  } satisfies InsurerPage)

  function next() {
    // What is being typed counts.
    hideBoard()
    const chosen = insurers.value.filter(({ checked }) => checked)
    if (!chosen.length) return toast('请选择保司')
    carQuote.form.write(form)
    carQuote.insurers.write(chosen)
    redirectTo('/pages/shie/quote')
  }

  return {
    form,
    dictionary,
    cities,
    city,
    insurers,
    challenge,
    changeCity,
    searchModel,
    openNonCar,
    answerChallenge,
    next,
  }
}
