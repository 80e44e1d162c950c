import { usePremiums } from '@/components/team/usePremiums'
import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { Member } from '@/domain/team/member'
import { http } from '@/http'
import type { Page } from '@/page'

export function useTeam(page: Page) {
  const members = usePagedList<Member>((request) =>
    http.post(customerServer + '/LifeAgentInfo/queryAgentAllByTeam', { ...request }),
  )
  const premiums = usePremiums(page, 'policyTeamPremStatistics')
  page.onLoad(() => {
    members.start()
    premiums.start()
  })
  return { members, premiums }
}
