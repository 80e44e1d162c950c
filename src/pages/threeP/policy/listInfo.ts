import { useRecord } from '@/components/records/useRecord'
import { customerSarverIP } from '@/config'
import type { Policy } from '@/domain/policies'
import { $http, formBody } from '@/http'
import type { Page } from '@/page'

export function usePolicy(page: Page) {
  const policy = useRecord<Policy>(() =>
    $http.post(customerSarverIP + '/LifePolicyInfo/queryPolicyById', { id: page.query.id }, formBody),
  )
  page.onLoad(() => policy.start())
  return policy
}
