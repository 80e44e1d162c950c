import { usePagedList } from '@/components/usePagedList'
import { customerSarverIP } from '@/config'
import type { Policy } from '@/domain/policies'
import { $http, formBody, type Envelope } from '@/http'
import type { Page } from '@/page'

export function usePolicy(page: Page) {
  const address = customerSarverIP + '/LifePolicyInfo/queryPolicyById'
  const policy = usePagedList(() => $http.post<Envelope<Policy>>(address, { id: page.query.id }, formBody), {
    rows: (policy) => [policy],
  })
  page.onLoad(() => policy.start())
  return policy
}
