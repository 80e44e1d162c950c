import { usePagedList } from '@/components/usePagedList'
import { autoSarverIP } from '@/config'
import type { Code } from '@/domain/codes'
import type { QuoteRow } from '@/domain/shie/quotes'
import { $http, type Envelope } from '@/http'

/** What has been quoted for the car of an order, by one insurer or by all. */
export const useEarlierQuotes = (orderId: Code, companyCode: Code = '') =>
  usePagedList(
    () => $http.get<Envelope<QuoteRow[]>>(`${autoSarverIP}/shie/api/histroyList`, { orderId, companyCode }),
    {
      rows: (quotes) => quotes,
    },
  )
