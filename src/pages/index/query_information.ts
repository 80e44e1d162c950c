import { reactive } from 'vue'
import { formatTime } from '@/domain/date'
import { sameCode } from '@/domain/codes'
import { found } from '@/domain/directCars/codes'
import { wholeQuote, type CarCustomer, type DirectQuote } from '@/domain/directCars/quote'
import { directQuote } from '@/handover'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { userInfo } from '@/session'

/** What the look-up has found: the car, and last year's policy. */
export function useFoundCar(page: Page) {
  const quote = reactive(wholeQuote(directQuote.found.take() as DirectQuote | undefined))
  const entered = { time: formatTime(new Date(), 'yyyy-MM-dd HH:mm:ss'), agentName: userInfo().agentName }

  function editCustomer() {
    const { uuid = '', autoAppClient = {} } = quote
    navigateTo('/pages/index/customerData', { uuid, peopleInfo: JSON.stringify(autoAppClient) })
  }

  function chooseCovers() {
    directQuote.toCover.write(quote)
    navigateTo('/pages/index/choicePlantedNew')
  }

  page.offer({
    khInfoSub: (values: CarCustomer) => void (quote.autoAppClient = { ...quote.autoAppClient, ...values }),
  })

  return {
    quote,
    entered,
    hasPolicy: sameCode(quote.businessStatus, found.policy),
    editCustomer,
    chooseCovers,
  }
}
