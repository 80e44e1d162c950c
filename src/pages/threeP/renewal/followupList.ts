import { usePagedList } from '@/components/usePagedList'
import { customerSarverIP } from '@/config'
import { fact } from '@/domain/facts/fact'
import type { FollowUp } from '@/domain/renewals'
import { DATEYMD1 } from '@/filter'
import { $http } from '@/http'
import { navigateTo } from '@/navigator'
import { toast } from '@/prompts'
import type { Page, Query } from '@/page'
import { customerService } from '@/services'

const service = '/LifePolicyRenewalFollowup'

export const followUpFacts = ({ followupDate, followupInfo, policyno }: FollowUp) => [
  fact('沟通日期', DATEYMD1(followupDate)),
  fact('跟进信息', followupInfo),
  fact('保单号', policyno),
]

/** What the agent has noted about a renewal. */
export function useFollowUps(page: Page) {
  const { id: renewalid, policyno = '' } = page.query
  const followUps = usePagedList<FollowUp>((request) =>
    $http.post(customerSarverIP + service + '/queryFollowupAll', { ...request, renewalid }),
  )

  const openForm = (values: Query) => navigateTo('/pages/threeP/renewal/followupListAddEdit', values)
  const edit = ({ id, renewalid, policyno = '' }: FollowUp) => openForm({ id, renewalid, policyno })

  async function remove({ id }: FollowUp) {
    if (!(await page.ask({ title: '提示', text: '是否删除当前跟进信息？' }))) return
    const reply = await customerService(page).form(service + '/delete', { id })
    if (reply) toast('操作成功', { success: true })
    // Also when no reply came: the note may be gone.
    await followUps.start()
  }

  page.onLoad(page.uncover)
  page.onShow(() => followUps.start())
  page.onBarButton(() => openForm({ renewalid, policyno }))
  return { followUps, edit, remove }
}
