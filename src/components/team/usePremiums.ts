import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import { http, type Envelope } from '@/http'
import type { Page } from '@/page'

/** What was sold in a month, in yuan. */
export interface MonthlyPremium {
  month: string
  sumPrem?: number | string
}

/** The premiums of a team or of one member, month by month. */
export function usePremiums(page: Page, path: string, asked: Record<string, string> = {}) {
  const address = `${customerServer}/LifeAgentInfo/${path}`
  const premiums = usePagedList(() => http.post<Envelope<MonthlyPremium[]>>(address, asked), {
    rows: (months) => months,
  })
  page.onShow(premiums.retry)
  return premiums
}
