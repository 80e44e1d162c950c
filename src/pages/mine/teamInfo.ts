import { ref, watch } from 'vue'
import { usePremiums } from '@/components/team/usePremiums'
import { useRecord } from '@/components/records/useRecord'
import { customerSarverIP } from '@/config'
import type { MemberRecord } from '@/domain/team/member'
import { $http, formBody } from '@/http'
import type { Page } from '@/page'

export const tabs = ['成员信息', '成员业绩']

export function useMember(page: Page) {
  const { id = '' } = page.query
  const tab = ref(0)
  const record = useRecord<MemberRecord>(() => $http.post(customerSarverIP + '/LifeAgentInfo/detail', { id }, formBody))
  const premiums = usePremiums(page, 'policyAgentPremStatistics', { id })

  page.bar.title = '团队成员'
  page.onLoad(() => record.start())
  watch(tab, () => tab.value === 1 && premiums.start())

  return { tab, record, premiums }
}
