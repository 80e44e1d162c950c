import { ref } from 'vue'
import { useCustomers, useVisitors } from '@/components/customers/useCustomerLists'
import { customerServer } from '@/config'
import { sameCode } from '@/domain/codes'
import type { ListedCustomer } from '@/domain/customers/listed'
import { todayText } from '@/domain/date'
import { http, succeeded, type Envelope } from '@/http'
import type { Page } from '@/page'

export const tabNames = ['手机客户', '微信客户']

/** What the tab offers to pages that change customers. */
export interface CustomerTab {
  /** The customers have become others. */
  reload(): void
  /** The row of a customer shows what is known of them by now. */
  showCustomer(id: string, known: Partial<ListedCustomer>): void
  showBinding(visitorId: string, customerId: string): void
}

export function useCustomerTab(page: Page) {
  const tabNum = ref(0)
  const customers = useCustomers()
  const visitors = useVisitors()
  const birthdayCount = ref(0)
  /** The tab lives as long as the app: birthdays come nearer meanwhile. */
  const today = ref(todayText())

  function chooseTab(position: number) {
    tabNum.value = position
    return [customers, visitors][position].start()
  }

  async function countBirthdays() {
    const reply = await succeeded(
      http.get<Envelope<ListedCustomer[] | null>>(customerServer + '/MarketCustomer/birthdayRemind'),
    )
    if (reply) birthdayCount.value = reply.data?.length ?? 0
  }

  const offered: CustomerTab = {
    reload() {
      customers.reload()
      // They may have been bound to a customer who is gone.
      if (visitors.state !== 'unasked') visitors.reload()
    },
    showCustomer: (shown, known) => customers.change(({ id }) => sameCode(id, shown), known),
    showBinding: (visitorId, customerId) => visitors.change(({ id }) => sameCode(id, visitorId), { customerId }),
  }
  page.offer({ ...offered })
  page.onLoad(() => chooseTab(0))
  page.onShow(() => void (today.value = todayText()))
  page.onShow(countBirthdays)

  return { tabNum, chooseTab, customers, visitors, birthdayCount, today }
}
