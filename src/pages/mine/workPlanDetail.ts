import { ref } from 'vue'
import type { IconName } from '@/components/Icon.vue'
import { useDiary, useMonth } from '@/components/plans/useCommunications'
import { todayText } from '@/domain/date'
import type { Page } from '@/page'

/** How much of one kind of work was done on a day. */
interface Completion {
  func_name: string
  count_num: number
}

export const works: Record<string, { label: string; icon: IconName } | undefined> = {
  prospectus: { label: '创建计划书', icon: 'policy' },
  wechat: { label: '微信客户', icon: 'chat' },
  trends: { label: '分享', icon: 'share' },
  record: { label: '沟通纪录', icon: 'note' },
}

export function useCompletion(page: Page) {
  const day = ref(page.query.date ?? '')
  const completions = useDiary<Completion>('selectJobCompletion')
  const month = useMonth(page, completions)

  function showDay(wanted: string) {
    day.value = wanted
    return completions.start({ yearMonthDay: wanted })
  }
  page.onLoad(() => {
    showDay(day.value)
    month.show((day.value || todayText()).slice(0, 7))
  })

  return { marked: month.marked, day, completions, showDay, showMonth: month.show }
}
