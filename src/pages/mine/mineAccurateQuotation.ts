import { carChannel } from '@/carChannels'
import { openAgencyPage } from '@/components/directCars/agencyPages'
import { useRecord } from '@/components/useRecord'
import type { QuotedOffers } from '@/domain/directCars/quoted'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { carService } from '@/services'

const offerPage = '/pages/index/InsuranceCompanyOfferDetailsNew'

/** What each insurer that was asked for a car has offered. */
export function useQuotedOffers(page: Page) {
  const { quoteId } = page.query

  const quote = useRecord<QuotedOffers>(async () => {
    if (!quoteId) return {}
    const reply = await carService(page).get<QuotedOffers[] | undefined>('/query/selectOneQuote', { quoteId })
    return reply && (reply.data?.[0] ?? {})
  })

  function open({ channelCode, cityCode, quoteId }: NonNullable<QuotedOffers['quoteEntityList']>[number]) {
    if (carChannel(channelCode).web !== 'agency') return navigateTo(`${offerPage}?quoteId=${quoteId}`)
    const car = { licenseNo: quote.data.value!.licenseNo, cityCode, channelCode: String(channelCode) }
    openAgencyPage(car, `${offerPage}?quoteId=${quoteId}&notIndexPage=true`)
  }

  page.onReady(quote.load)
  return { ...quote, open }
}
