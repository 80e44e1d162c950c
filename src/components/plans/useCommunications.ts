import { computed, watch } from 'vue'
import { usePagedList, type PagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import { dayOf, type Communication } from '@/domain/plans/communication'
import { http } from '@/http'
import type { Page } from '@/page'

/** What a service of the communications knows of a day or of a whole month. */
export function useDiary<Row>(path: string) {
  return usePagedList<Row, { yearMonthDay: string }, Row[]>(
    ({ yearMonthDay }) => http.get(`${customerServer}/Communicate/${path}`, { yearMonthDay }),
    { rows: (entries) => entries },
  )
}

/** The month that a calendar shows above what `below` tells of a day, with the days that it marks. */
export function useMonth<Row>(page: Page, below: PagedList<Row>) {
  const entries = useDiary<Communication>('queryCommunicate')
  const marked = computed(() => new Set(entries.rows.map(dayOf)))
  const show = (month: string) => entries.start({ yearMonthDay: month })
  page.onShow(entries.retry)
  // Its marks have no button of their own to ask for them again.
  watch(
    () => below.state === 'ready',
    (works) => works && entries.retry(),
  )
  return { entries, marked, show }
}
