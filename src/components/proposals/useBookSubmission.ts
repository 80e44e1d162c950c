import { useTyped } from '@/components/underWay'
import { useAttempts } from '@/components/useAttempts'
import { productServer } from '@/config'
import type { BookRequest, Faults } from '@/domain/proposals/submission'
import { oneAtATime } from '@/domain/timing'
import { http, succeeded, wanted, type Envelope } from '@/http'
import { isOnTop, navigateTo } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { openProposal } from './openProposal'
import type { Entries } from './useEntries'

interface Host {
  entries: Pick<Entries, 'settled'>
  faults: () => Faults
  request: () => BookRequest
  /** The address of the books that were sent. */
  history: string
}

const doubt = {
  text: '上次提交没有收到结果，计划书可能已经生成。请先在历史中查看，确认没有后再重新提交。',
  look: '查看历史',
  again: '重新提交',
}

/**
 * `submit` sends the book, once everything in it is priced and nothing is missing, and shows it. The bar's button leads
 * to those sent before. Back asks first, as long as something hasn't been sent; `keep` has it not ask for what is there.
 */
export function useBookSubmission(page: Page, { entries, faults, request, history }: Host) {
  const once = oneAtATime()
  const attempts = useAttempts(page, doubt)
  // The relations come by themselves, after the page.
  const typed = () => JSON.stringify(request(), (field, value) => (field === 'relationId' ? undefined : value))
  const keep = useTyped(page, typed)
  const openHistory = () => navigateTo(history)
  page.onBarButton(openHistory)

  const submit = once(async () => {
    // What is being typed counts.
    hideBoard()
    // The agent should first see what is left.
    if (!(await entries.settled())) return
    const fault = faults().find(Boolean)
    if (fault) return toast(fault, { duration: 2500 })
    if (await attempts.looksFirst()) return openHistory()
    const address = productServer + '/api/insuranceProspectus/createPlans'
    const call = attempts.watch(http.post<Envelope<object>>(address, { ...request() }))
    const reply = await page.during(succeeded(call))
    if (!reply) return
    keep()
    const record = wanted(reply, reply.data)
    if (record && isOnTop(page)) openProposal(record)
  })

  return { submit, keep }
}
