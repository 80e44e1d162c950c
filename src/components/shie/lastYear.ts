import type { CardAction } from '@/components/records/SummaryCard.vue'
import type { Page } from '@/page'

/** The platform tells nothing of the policy before. */
export const lastYear = (page: Page): CardAction => ({
  text: '上年信息',
  run: () => page.tell('抱歉，没有获取到上年信息！'),
})
