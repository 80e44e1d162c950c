import { reactive, ref } from 'vue'
import { wholeQuote } from '@/domain/directCars/quote'
import { chosenInsurers, priceQuery, unanswered, type InsurerRow } from '@/domain/directCars/requests'
import { oneAtATime } from '@/domain/timing'
import { directQuote } from '@/handover'
import { isOnTop, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { toast } from '@/prompts'
import { carService } from '@/services'

/** Asks several insurers for a price at once. */
export function useInsurers(page: Page) {
  const quote = wholeQuote(directQuote.toSpread.take())
  const state = ref<'loading' | 'failed' | 'ready'>('loading')
  const rows = reactive<InsurerRow[]>([])

  async function load() {
    state.value = 'loading'
    const { cityCode } = quote.carInfo
    const reply = await carService(page).get<InsurerRow[]>('/channelCity/queryChannel', { cityCode })
    state.value = reply ? 'ready' : 'failed'
    rows.splice(0, rows.length, ...(reply?.data ?? []))
  }
  page.onReady(() => void load())

  async function send() {
    const channelCode = rows
      .filter(({ isChosen }) => isChosen)
      .map(({ source }) => source)
      .join()
    if (!channelCode) return toast('请选择报价公司', { duration: 2000 })
    const channelInfo = { ...quote.channelInfo, channelCode }
    const carRiskInfos = { ...quote.carRiskInfos, ...unanswered }
    const reply = await carService(page).post('/quote/postPrice', { ...quote, channelInfo, carRiskInfos })
    if (!reply || !isOnTop(page)) return
    const query = { ...priceQuery(quote, reply.data), list: chosenInsurers(rows) }
    navigateTo('/pages/index/accurateQuotation', { data: JSON.stringify(query) })
  }

  return { state, rows, load, send: oneAtATime()(send) }
}
