import { reactive } from 'vue'
import { isRight, useRules } from '@/components/shie/rules'
import { storeForm, useModelSearch } from '@/components/shie/useModelSearch'
import { carServer, networkTimeout } from '@/config'
import { sameCode } from '@/domain/codes'
import { emptyQuoteForm } from '@/domain/shie/quoteForm'
import type { PackageGroup } from '@/domain/shie/quotes'
import { dictionaryOf } from '@/domain/shie/settings'
import { dropUntrue } from '@/domain/shie/stillTrue'
import { withTechnicalData } from '@/domain/shie/technicalData'
import { oneAtATime } from '@/domain/timing'
import { carQuote, carSettings, lastCity } from '@/handover'
import { http, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { technicalLines } from './collectVehicleDetailInfo/lines'

/** The car's technical data: most of it follows from the model. The city's packages decide where the quote goes on. */
export function useVehicleDetails(page: Page) {
  const cityCode = lastCity.read()?.cityCode
  const rows = carSettings.dictionary.read() ?? []
  const dictionary = cityCode ? dictionaryOf(rows, cityCode) : rows

  const stored = carQuote.form.read() ?? emptyQuoteForm()
  const form = reactive({ ...stored, carInfo: withTechnicalData(stored.carInfo) })
  const searchModel = useModelSearch(page, form, () => dictionary)
  const lines = technicalLines(() => dictionary)
  const { isChecked, pass } = useRules(page, () => isRight(lines, form.carInfo))

  let packages: PackageGroup[] = []

  /** Without an answer the quote goes on as in a city without packages. */
  async function findPackages() {
    const address = `${carServer}/shie/api/comboInfoList/${cityCode}`
    const call = http.get<Envelope<PackageGroup[]>>(address, {}, { timeout: networkTimeout.price })
    const result = await page.during(call.catch(() => undefined))
    if (!sameCode(result?.data.code, 200)) return
    // An insurer may be listed without any.
    const groups = (result!.data.data ?? []).filter(({ comboList }) => comboList?.length)
    packages = groups.map((group) => ({ ...group, cityCode }))
  }
  page.onReady(() => cityCode && findPackages())

  /** Stays when the agent goes back, too: the car's data may be corrected before the quote goes on. */
  function keep() {
    const before = carQuote.form.read() ?? stored
    dropUntrue(form, withTechnicalData(before.carInfo))
    storeForm(page, { ...before, ...form })
  }
  page.onBackPress(() => {
    hideBoard()
    keep()
  })

  async function next() {
    if (!(await pass())) return
    const { carInfo } = form
    if (!carInfo.carPrice) return page.tell('请选择车型')
    carInfo.firstRegisterDateStr = carInfo.firstRegisterDate
    keep()
    if (packages.length) carQuote.packages.write(packages)
    navigateTo(packages.length ? '/pages/shie/comboInfoList/comboInfoList' : '/pages/shie/converage')
  }

  return { form, lines, isChecked, searchModel, next: oneAtATime()(next) }
}
