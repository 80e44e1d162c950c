import { textLine } from '@/components/rows/line'
import { useListFilter, type FilterFields } from '@/components/useListFilter'
import { usePagedList } from '@/components/usePagedList'
import { carServer } from '@/config'
import { policyStates, type PolicyRow } from '@/domain/directCars/policyList'
import { formBody, http } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { userInfo } from '@/session'

/** In the order of their codes. The last one passes by itself. */
const states = [...policyStates].sort((a, b) => Number(a.code) - Number(b.code)).slice(0, -1)

export const fields: FilterFields = {
  texts: [textLine('车牌号', 'licenseNo', { capitals: true })],
  choice: { title: '保单状态', field: 'policyState', options: () => states },
  period: '出单',
}

/** The policies that single insurers have made of the agent's direct offers. */
export function usePolicyList(page: Page) {
  const narrowing = useListFilter(fields, reload)
  const { asked, takeFilter, showFilter } = narrowing

  const policies = usePagedList<PolicyRow>(
    (paging) => {
      const { startDate, endDate, ...filter } = asked.value
      const days = startDate ? { startDate, endDate } : {}
      return http.post(`${carServer}/query/selectPolicyList`, { ...paging, ...filter, ...days }, formBody)
    },
    { end: '暂无新数据' },
  )

  function reload() {
    takeFilter()
    void policies.reload()
  }

  function open({ id }: PolicyRow) {
    policies.leaveWith((policy) => policy.id === id, true)
    navigateTo('/pages/mine/single_details', { id })
  }

  page.onBarButton(() => (showFilter.value = true))
  page.onReady(reload)

  return { ...narrowing, policies, open, agentName: userInfo().agentName ?? '' }
}
