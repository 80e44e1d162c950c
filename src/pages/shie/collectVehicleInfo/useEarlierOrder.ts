import { ref, shallowRef } from 'vue'
import { relay } from '@/components/shie/relay'
import { carServer } from '@/config'
import { takeOrder, type EarlierOrder } from '@/domain/shie/earlierOrder'
import type { QuoteForm } from '@/domain/shie/quoteForm'
import { dictionaryOf } from '@/domain/shie/settings'
import { carSettings, lastCity } from '@/handover'
import { http, succeeded, type Envelope } from '@/http'
import type { Page } from '@/page'

/** Fills the form from an order, which is found by its id or by the car's plate. Its city decides what the form offers. */
export function useEarlierOrder(page: Page, form: QuoteForm, filled: () => void) {
  const { orderId } = page.query
  const state = ref<'loading' | 'failed' | 'ready'>(orderId ? 'loading' : 'ready')
  const dictionary = shallowRef(carSettings.dictionary.read() ?? [])

  function narrow(cityCode?: string) {
    if (cityCode) dictionary.value = dictionaryOf(dictionary.value, cityCode)
  }

  /** Codes are named before the dictionary is narrowed: the order may have some that its province doesn't offer. */
  function fill(order: EarlierOrder) {
    takeOrder(form, order, dictionary.value)
    filled()
    narrow(order.bizInfo?.cityCode)
  }

  async function findOrder(plate = '') {
    if (plate.length < 7 || plate.length > 9) return page.tell('请输入正确的车牌号')
    const city = lastCity.read()?.cityCode || '130100'
    const address = `${carServer}/shie/api/orderDetailByLicenseNOAndCityCode/${city}/${encodeURIComponent(plate)}`
    const tellUnknown = () => page.tell('未查询到该车牌信息，请拍照识别或者人工输入')
    const reply = await page.during(succeeded(http.get<Envelope<EarlierOrder>>(address), undefined, tellUnknown))
    if (reply?.data) fill(reply.data)
    else if (reply) await tellUnknown()
  }

  async function loadOrder() {
    const answer = await relay(page).get<EarlierOrder>(`orderDetail/${encodeURIComponent(orderId)}`)
    if (answer?.data) fill(answer.data)
    state.value = answer?.data ? 'ready' : 'failed'
  }

  return { state, dictionary, narrow, findOrder, loadOrder }
}
