import { usePagedList } from '@/components/usePagedList'
import { carServer } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import type { QuoteRow } from '@/domain/shie/quotes'
import { http, type Envelope } from '@/http'

/** What has been quoted for the car of an order, by one insurer or by all. */
const ask = (orderId: Code, companyCode: Code = '') =>
  http.get<Envelope<QuoteRow[]>>(`${carServer}/shie/api/histroyList`, { orderId, companyCode })

export const useEarlierQuotes = (orderId: Code, companyCode?: Code) =>
  usePagedList(() => ask(orderId, companyCode), { rows: (quotes) => quotes })

/** How a quote stands now, if the platform tells. */
export async function standingOf({ orderId, priceItemId }: QuoteRow) {
  const result = await ask(orderId).catch(() => undefined)
  return result?.data.data?.find((quote) => sameCode(quote.priceItemId, priceItemId))
}
