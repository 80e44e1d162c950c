import { usePagedList, wholeList } from '@/components/usePagedList'
import { customerSarverIP } from '@/config'
import type { Visit } from '@/domain/customers/visits'
import { $http, type Envelope } from '@/http'

/** All visits to an item, or all of a visitor. */
export const useVisits = () =>
  usePagedList<Visit, { flagId?: string; customerWxId?: string }>(
    ({ flagId, customerWxId }) =>
      $http
        .get<Envelope<Visit[] | null>>(customerSarverIP + '/MarketCustomerTrends/detail', { flagId, customerWxId })
        .then(wholeList),
    { onlyFirst: true },
  )
