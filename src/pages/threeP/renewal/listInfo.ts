import { useRecord } from '@/components/records/useRecord'
import { customerSarverIP } from '@/config'
import type { Renewal } from '@/domain/renewals'
import { $http } from '@/http'
import type { Page } from '@/page'

export function useRenewal(page: Page) {
  const renewal = useRecord<Renewal>(() =>
    $http.post(customerSarverIP + '/LifePolicyRenewal/queryRenewalById', { id: page.query.id }),
  )
  page.onLoad(() => renewal.start())
  return renewal
}
