import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { SharedItem } from '@/domain/customers/visits'
import { itemToOpen } from '@/handover'
import { http, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

type Reply = Envelope<{ list?: SharedItem[]; total?: number }>

/** What the agent has shared, with who came to it. */
export function useActivity(page: Page) {
  const items = usePagedList<SharedItem>((request) =>
    http.get<Reply>(customerServer + '/MarketCustomerTrends/queryAll', { ...request }),
  )

  function open(item: SharedItem) {
    itemToOpen.write(item)
    navigateTo('/pages/threeP/customer/dynamicInfo')
  }

  page.onLoad(() => items.start())
  return { items, open }
}
