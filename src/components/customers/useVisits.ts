import { usePagedList } from '@/components/usePagedList'
import { customerSarverIP } from '@/config'
import type { Visit } from '@/domain/customers/visits'
import { $http } from '@/http'

/** All visits to an item, or all of a visitor. */
export const useVisits = () =>
  usePagedList<Visit, { flagId?: string; customerWxId?: string }, Visit[]>(
    ({ flagId, customerWxId }) =>
      $http.get(customerSarverIP + '/MarketCustomerTrends/detail', { flagId, customerWxId }),
    { rows: (visits) => visits },
  )
