import { ref } from 'vue'
import { useDiary, useMonth } from '@/components/plans/useCommunications'
import { todayText } from '@/domain/date'
import type { Communication } from '@/domain/plans/communication'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

export function useWorkPlan(page: Page) {
  /** The day whose communications stand below the calendar. */
  const day = ref('')
  const entries = useDiary<Communication>('queryCommunicate')
  const month = useMonth(page, entries)

  function showDay(wanted: string) {
    day.value = wanted
    return entries.start({ yearMonthDay: wanted })
  }

  /** Back in a month that has something for today, the agent sees it, unless they chose a day meanwhile. */
  async function showMonth(wanted: string) {
    const before = day.value
    await month.show(wanted)
    const hasToday = month.entries.state === 'ready' && month.marked.value.has(todayText())
    if (hasToday && day.value === before && before !== todayText()) await showDay(todayText())
  }

  page.onLoad(() => {
    showDay(todayText())
    month.show(todayText().slice(0, 7))
  })
  page.onBarButton(() => navigateTo('/pages/mine/workPlanDetail?date=' + todayText()))

  return { marked: month.marked, day, entries, showDay, showMonth }
}
