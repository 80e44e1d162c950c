import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { Renewal } from '@/domain/renewals'
import { http, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

/** The premiums that fall due, whatever has become of them. */
const requestRenewals = (request: object) =>
  http.get<Envelope<{ list?: Renewal[] }>>(customerServer + '/LifePolicyRenewal/queryRenewalAll', {
    ...request,
    receivableCheckStatus: '',
  })

export function useRenewals(page: Page) {
  const renewals = usePagedList<Renewal>(requestRenewals)

  const actionsOf = ({ id, policyno = '' }: Renewal) => [
    { text: '详情', run: () => navigateTo('/pages/threeP/renewal/listInfo?id=' + id) },
    { text: '跟进', main: true, run: () => navigateTo('/pages/threeP/renewal/followupList', { id, policyno }) },
  ]

  page.onLoad(() => {
    page.bar.title = '续期管理'
    renewals.start()
  })
  return { renewals, actionsOf }
}
