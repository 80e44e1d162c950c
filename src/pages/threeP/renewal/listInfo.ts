import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { Renewal } from '@/domain/renewals'
import { http, type Envelope } from '@/http'
import type { Page } from '@/page'

export function useRenewal(page: Page) {
  const address = customerServer + '/LifePolicyRenewal/queryRenewalById'
  const renewal = usePagedList(() => http.post<Envelope<Renewal>>(address, { id: page.query.id }), {
    rows: (renewal) => [renewal],
  })
  page.onLoad(() => renewal.start())
  return renewal
}
