import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { Policy } from '@/domain/policies'
import { formBody, http, type Envelope } from '@/http'
import type { Page } from '@/page'

export function usePolicy(page: Page) {
  const address = customerServer + '/LifePolicyInfo/queryPolicyById'
  const policy = usePagedList(() => http.post<Envelope<Policy>>(address, { id: page.query.id }, formBody), {
    rows: (policy) => [policy],
  })
  page.onLoad(() => policy.start())
  return policy
}
