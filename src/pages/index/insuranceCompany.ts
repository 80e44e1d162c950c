import { reactive } from 'vue'
import { useRecord } from '@/components/useRecord'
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

  const insurers = useRecord(async () => {
    const { cityCode } = quote.carInfo
    const reply = await carService(page).get<InsurerRow[]>('/channelCity/queryChannel', { cityCode })
    return reply && reactive(reply.data ?? [])
  })
  page.onReady(insurers.load)

  async function send() {
    const rows = insurers.data.value!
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

  return { ...insurers, send: oneAtATime()(send) }
}
