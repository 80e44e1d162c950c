import { removeRecord } from '@/components/records/removeRecord'
import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import { withoutTime } from '@/domain/date'
import { fact } from '@/domain/facts/fact'
import type { FollowUp } from '@/domain/renewals'
import { http } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page, Query } from '@/page'
import { customerService } from '@/services'

const service = '/LifePolicyRenewalFollowup'

export const followUpFacts = ({ followupDate, followupInfo, policyno }: FollowUp) => [
  fact('沟通日期', withoutTime(followupDate)),
  fact('跟进信息', followupInfo),
  fact('保单号', policyno),
]

/** What the page offers to the form above it. */
export interface FollowUpList {
  reload(): void
}

/** What the agent has noted about a renewal. */
export function useFollowUps(page: Page) {
  const { id: renewalid, policyno = '' } = page.query
  const followUps = usePagedList<FollowUp>((request) =>
    http.post(customerServer + service + '/queryFollowupAll', { ...request, renewalid }),
  )

  const openForm = (values: Query) => navigateTo('/pages/threeP/renewal/followupListAddEdit', values)
  const add = () => openForm({ renewalid, policyno })
  const edit = ({ id, renewalid, policyno = '' }: FollowUp) => openForm({ id, renewalid, policyno })

  const remove = ({ id, communicatTypeName = '', followupInfo = '' }: FollowUp) =>
    removeRecord(page, {
      question: '是否删除当前跟进信息？',
      about: `${communicatTypeName}\n${followupInfo}`,
      send: () => customerService(page).form(service + '/delete', { id }),
      reload: () => followUps.startWithout((followUp) => followUp.id === id),
      notice: '操作成功',
    })

  page.offer({ reload: followUps.reload } satisfies FollowUpList)
  page.onShow(() => followUps.start())
  page.onBarButton(add)
  return { followUps, add, edit, remove }
}
