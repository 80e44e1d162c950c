import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { Visit } from '@/domain/customers/visits'
import { http } from '@/http'

/** All visits to an item, or all of a visitor. */
export const useVisits = () =>
  usePagedList<Visit, { flagId?: string; customerWxId?: string }, Visit[]>(
    ({ flagId, customerWxId }) => http.get(customerServer + '/MarketCustomerTrends/detail', { flagId, customerWxId }),
    { rows: (visits) => visits },
  )
