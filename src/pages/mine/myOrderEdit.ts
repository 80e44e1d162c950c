import { reactive, ref } from 'vue'
import type { Line } from '@/components/rows/line'
import { placesFrom } from '@/components/rows/places'
import { chooseOption, fill } from '@/domain/application/edit'
import { buildForm, control, type FormModule, type InsureItem, type ServedItem } from '@/domain/application/items'
import { pathNames, placeValue } from '@/domain/application/values'
import { addYears, todayText } from '@/domain/date'
import { fact, type Fact } from '@/domain/facts/fact'
import { premiumOf } from '@/domain/payment/premium'
import type { Region } from '@/domain/regions'
import { isOn, parametersOf } from '@/domain/trial/choices'
import type { PricedProduct } from '@/domain/trial/product'
import { sale } from '@/handover'
import { wanted } from '@/http'
import type { Page } from '@/page'
import { productService } from '@/services'
import { userInfo } from '@/session'

interface Entry {
  dataLabel?: string
  isRequired?: unknown
  points?: string
  apiInsuredItem?: ServedItem
}

interface OlderApplication {
  id: string
  productId: string
  apiRateComputeVO: PricedProduct
  apiInsuredDataList: Entry[]
}

/** The form of the application, with what was saved. Entries without an item aren't shown. */
function sectionsOf({ id, apiInsuredDataList }: OlderApplication) {
  const served = apiInsuredDataList.flatMap(({ apiInsuredItem, dataLabel, isRequired, points }) =>
    apiInsuredItem ? [{ ...apiInsuredItem, defValue: dataLabel ?? '', isRequired, points }] : [],
  )
  return buildForm(served, { insuredId: id, insurer: '' })
}

const parameterFacts = ({ mainRisk }: PricedProduct): Fact[] =>
  parametersOf(mainRisk).map(({ name, optionList }) =>
    fact(name, optionList?.findLast(({ checked }) => isOn(checked))?.name ?? '未知'),
  )

/** Any day from a hundred years ago on. */
export const days = () => ({ earliest: addYears(todayText(), -100) })

/** How an item is answered. Several answers at once and the beneficiaries have rows of their own. */
export function lineOf(item: InsureItem, productId: string, areas: () => Promise<Region[]>): Line<InsureItem> {
  // What the form leaves to the id number is chosen here.
  const hint = item.isDisable ? undefined : item.points
  const common = { title: item.name, field: 'defValue', hint, required: Boolean(item.isRequired) } as const
  switch (Number(item.dataType)) {
    case control.text:
      return { ...common, enter: (item, text) => fill(item, text) }
    case control.choice:
    case control.dropDown:
      return { ...common, kind: 'choice', options: ({ optValues }) => optValues, choose: chooseOption }
    case control.date:
      return { ...common, kind: 'day', days, enter: (item, day) => fill(item, day) }
    case control.occupation:
      return {
        ...common,
        kind: 'occupation',
        productId,
        choose: (item, { name, nameCode }) => fill(item, name, nameCode),
      }
    case control.place:
      return {
        ...common,
        kind: 'place',
        areas,
        choose: (item, levels) => fill(item, pathNames(placeValue(levels)), placeValue(levels)),
      }
    default:
      return { ...common, isFixed: () => true }
  }
}

/** The first version of the form in which a saved application is changed. What is changed isn't sent anywhere. */
export function useOlderEditor(page: Page) {
  const service = productService(page)
  const prodName = sale.productInfo.read()?.prodName ?? ''
  const sections = ref<FormModule[]>([])
  const product = reactive({ id: '', premium: '', facts: [] as Fact[] })
  const failed = ref(false)

  async function load() {
    failed.value = false
    const body = { agentCode: userInfo().agentCode, id: page.query.id }
    const reply = await service.form<OlderApplication>('/api/insured/selectData', body)
    const data = reply?.data
    const application = wanted(reply, data?.apiRateComputeVO && data.apiInsuredDataList?.length ? data : undefined)
    failed.value = !application
    if (!application) return
    const { productId: id, apiRateComputeVO: priced } = application
    Object.assign(product, { id, premium: premiumOf(application), facts: parameterFacts(priced) })
    sections.value = sectionsOf(application)
  }

  const areas = placesFrom(() => service.post<Region[]>('/api/InsuredArea/selectArea', { prodId: product.id }))

  page.onLoad(load)
  return { prodName, product, sections, failed, load, areas }
}
