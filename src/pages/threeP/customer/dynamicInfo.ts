import { computed } from 'vue'
import { useVisits } from '@/components/customers/useVisits'
import { openProposal } from '@/components/proposals/openProposal'
import {
  isArticle,
  isProposal,
  visitorsOf,
  withVisits,
  type ItemVisitor,
  type SharedItem,
} from '@/domain/customers/visits'
import { itemToOpen } from '@/handover'
import { wanted } from '@/http'
import { isOnTop, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { productService } from '@/services'

/** One thing that the agent shared, with what every visitor did with it. */
export function useSharedItem(page: Page) {
  const item: SharedItem = itemToOpen.read() ?? { trendType: '', flagId: '', createTime: '' }
  const visits = useVisits()
  const visitors = computed(() => visitorsOf(item).map((visitor) => withVisits(visitor, visits.rows)))

  async function openBook() {
    const reply = await productService(page).form<object>('/api/insuranceProspectus/getInsuredShare', {
      id: item.flagId,
    })
    const record = wanted(reply, reply?.data)
    if (record && isOnTop(page)) openProposal(record)
  }

  /** A business card can't be opened. */
  const openItem = isProposal(item)
    ? openBook
    : isArticle(item)
      ? () => navigateTo(`/pages/threeP/study/textInfo?id=${item.flagId}`)
      : undefined

  const openVisitor = ({ customerId, customerWxId }: ItemVisitor) =>
    navigateTo(
      customerId
        ? `/pages/threeP/customer/listInfo?id=${customerId}`
        : `/pages/threeP/customer/relationPList?id=${customerWxId}`,
    )

  // A visitor may have been bound to a customer meanwhile.
  page.onShow(() => visits.start({ flagId: item.flagId }))

  return { item, visitors, visits, openItem, openVisitor }
}
