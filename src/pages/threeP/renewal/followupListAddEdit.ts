import { reactive } from 'vue'
import { useRecordForm } from '@/components/records/useRecordForm'
import { codeLine, missingAnswer, type Line } from '@/components/rows/line'
import { customerServer } from '@/config'
import { chosenCode } from '@/domain/codes'
import { withoutTime } from '@/domain/date'
import { followUpKinds, type FollowUp } from '@/domain/renewals'
import { http } from '@/http'
import { offeredBelow } from '@/navigator'
import type { Page } from '@/page'
import { customerService } from '@/services'
import type { FollowUpList } from './followupList'

const service = '/LifePolicyRenewalFollowup'

interface Note {
  communicatType: string
  policyno: string
  followupDate: string
  followupInfo: string
}

const lines: Line<Note>[] = [
  codeLine({ title: '沟通类型', field: 'communicatType', codes: followUpKinds, required: true }),
  { title: '保单号', field: 'policyno', required: true, isFixed: () => true },
  { title: '跟进日期', field: 'followupDate', kind: 'day', required: true, days: () => ({}) },
  { title: '跟进信息', field: 'followupInfo', required: true, hint: '请输入' },
]

const noteOf = ({ communicatType, policyno, followupDate, followupInfo }: Partial<FollowUp>): Note => ({
  communicatType: chosenCode(followUpKinds, communicatType),
  policyno: policyno ?? '',
  followupDate: withoutTime(followupDate),
  followupInfo: followupInfo ?? '',
})

/** Adds a note on a renewal, or changes one. */
export function useFollowUpForm(page: Page) {
  const { id, renewalid, policyno } = page.query
  const entry = reactive(noteOf({ policyno }))

  async function load() {
    const reply = await customerService(page).post<FollowUp | null>(service + '/queryFollowupByid', { id })
    if (reply?.data) Object.assign(entry, noteOf(reply.data))
    return Boolean(reply?.data)
  }

  function send() {
    const spaceless = (text: string) => text.replaceAll(' ', '')
    const note = { ...entry, policyno: spaceless(entry.policyno), followupInfo: spaceless(entry.followupInfo) }
    const address = customerServer + service
    return id
      ? http.post(address + '/update', { ...note, renewalid, id })
      : http.post(address + '/add', { ...note, renewalid })
  }

  if (id) page.bar.title = '编辑跟进信息'
  const form = useRecordForm(page, {
    isNew: !id,
    typed: () => entry,
    load: id ? load : undefined,
    fault: () => missingAnswer(lines, entry),
    send,
    reloads: () => [offeredBelow<FollowUpList>(page, '/pages/threeP/renewal/followupList')?.reload],
  })
  return { lines, entry, ...form }
}
