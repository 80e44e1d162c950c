import { computed, reactive, shallowRef } from 'vue'
import { earlierCity } from '@/components/shie/earlierCity'
import { carPlatformUrl } from '@/config'
import { isFull, press, withPlate, type Plate } from '@/domain/cars/plates'
import { newCarPlate } from '@/domain/shie/quoteForm'
import { citiesOf, insurersIn, type InsurerConfig } from '@/domain/shie/settings'
import { carQuote, carSettings, lastCity, lastPlates } from '@/handover'
import { isOnTop, redirectTo } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { requestPermissions } from '@/platform/permissions'
import { currentCity } from '@/platform/place'

type Partner = Pick<InsurerConfig, 'companyName' | 'companyLogoUrl'>

/** Shown until it is known who quotes in the city. */
const likelyPartner: Partner = {
  companyName: '太平保险',
  companyLogoUrl: carPlatformUrl && carPlatformUrl + '/static/logo/9870.png',
}

/** Begins a car quote: where the car is insured, and its plate. */
export function useQuoteStart(page: Page) {
  const configs = carSettings.insurers.read() ?? []
  const cities = citiesOf(configs)
  const city = shallowRef<InsurerConfig>()
  const partners = computed<Partner[]>(() => (city.value ? insurersIn(configs, city.value.cityCode) : [likelyPartner]))
  const plate = reactive<Plate>({ start: '', body: '' })
  const plates = lastPlates.read() ?? []
  const keyboard = reactive({ shown: false, signs: false })
  /** The agent has chosen since the page was shown, which no late answer changes. */
  const chosen = { city: false, start: false }
  /** What follows the province was tapped before that was known. */
  let isAhead = false

  function apply(name: string | undefined) {
    const found = cities.find(({ cityName }) => cityName === name)
    if (!found) return
    city.value = found
    const { cityName, cityCode, defaultLicensePrefix: privinceAlias } = found
    if (!chosen.start) {
      plate.start = privinceAlias
      if (isAhead) keyboard.signs = true
    }
    lastCity.write({ cityName, cityCode, privinceAlias })
  }

  /** Where the agent quoted last, or else where they are. */
  async function findCity() {
    if ((await requestPermissions('ACCESS_FINE_LOCATION')) !== 1) return
    const known = lastCity.read() ?? (await earlierCity())
    const name = known ? known.cityName : await currentCity()
    if (chosen.city || !isOnTop(page)) return
    if (known) lastCity.write(known)
    apply(name)
  }

  function pickCity(position: number) {
    Object.assign(chosen, { city: true, start: false })
    apply(cities[position].cityName)
  }

  function type(key: string) {
    press(plate, key)
    if (key === plate.start) chosen.start = true
    else if (isFull(plate)) keyboard.shown = false
  }

  function erase() {
    keyboard.signs = plate.body !== ''
    plate.body = plate.body.slice(0, -1)
  }

  /** Opens the keyboard on what a plate begins with, or on what follows once that is there. */
  function openKeyboard(signs: boolean) {
    isAhead = signs && !plate.start
    Object.assign(keyboard, { shown: true, signs: signs && !isAhead })
  }

  const quote = (licenseNo: string) => redirectTo('/pages/shie/collectVehicleInfo', { licenseNo })

  function start() {
    if (!carSettings.insurers.read()?.length) return page.tell('未配置车险投保相关配置')
    if (!city.value) return toast('请选择投保城市')
    const licenseNo = plate.body ? plate.start + plate.body : newCarPlate
    lastPlates.write(withPlate(plates, licenseNo))
    quote(licenseNo)
  }

  function photograph() {
    if (city.value) redirectTo('/pages/shie/discern/discern?type=0')
    else toast('请选择投保城市')
  }

  page.onShow(() => {
    carQuote.parkedForm.remove()
    Object.assign(chosen, { city: false, start: false })
    void findCity()
  })

  const typing = { plate, keyboard, openKeyboard, type, erase }
  return { cities, city, pickCity, partners, typing, plates, quote, start, photograph }
}
