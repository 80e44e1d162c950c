import { usePagedList, type PagingSettings } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { PolicySummary } from '@/domain/policies'
import { http } from '@/http'
import { navigateTo } from '@/navigator'

/** Life policies that have been issued, with `policyNo` those whose number or persons hold that text. */
export const usePolicies = (settings?: PagingSettings) =>
  usePagedList<PolicySummary, { policyNo?: string }>(
    (request) => http.get(customerServer + '/LifePolicyInfo/queryPolicyAll', { ...request }),
    settings,
  )

export const policyActions = ({ id }: PolicySummary) => [
  { text: '详情', run: () => navigateTo('/pages/threeP/policy/listInfo?id=' + id) },
]
