import { prodSarverIP } from '@/config'
import { oneAtATime } from '@/domain/checks'
import type { BookRequest, Faults } from '@/domain/proposals/submission'
import { $http, succeeded, type Envelope } from '@/http'
import { isOnTop } from '@/navigator'
import { showNotice } from '@/notices'
import type { Page } from '@/page'
import { openProposal } from './openProposal'
import type { Entries } from './useEntries'

interface Host {
  entries: Pick<Entries, 'settled'>
  faults: () => Faults
  request: () => BookRequest
}

/** Sends the book, once everything in it is priced and nothing is missing, and shows it. */
export function useSubmission(page: Page, { entries, faults, request }: Host) {
  const once = oneAtATime()

  return once(async () => {
    // The agent should first see what is left.
    if (!(await entries.settled())) return
    const fault = faults().find(Boolean)
    if (fault) return showNotice(fault, { duration: 2500 })
    const address = prodSarverIP + '/api/insuranceProspectus/createPlans'
    const reply = await page.during(succeeded($http.post<Envelope<object>>(address, { ...request() })))
    if (reply && isOnTop(page)) openProposal(reply.data)
  })
}
