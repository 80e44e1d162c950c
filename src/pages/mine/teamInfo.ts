import { ref, watch } from 'vue'
import { usePremiums } from '@/components/team/usePremiums'
import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { MemberRecord } from '@/domain/team/member'
import { formBody, http, type Envelope } from '@/http'
import type { Page } from '@/page'

export const tabs = ['成员信息', '成员业绩']

export function useMember(page: Page) {
  const { id = '' } = page.query
  const tab = ref(0)
  const address = customerServer + '/LifeAgentInfo/detail'
  const record = usePagedList(() => http.post<Envelope<MemberRecord>>(address, { id }, formBody), {
    rows: (member) => [member],
  })
  const premiums = usePremiums(page, 'policyAgentPremStatistics', { id })

  page.bar.title = '团队成员'
  page.onLoad(() => record.start())
  watch(tab, () => tab.value === 1 && premiums.start())

  return { tab, record, premiums }
}
