import { usePagedList } from '@/components/usePagedList'
import { customerSarverIP } from '@/config'
import type { ListedCustomer } from '@/domain/customers/listed'
import { $http, type Envelope } from '@/http'
import type { Page } from '@/page'

/** The service gives all of them at once. */
async function askBirthdays() {
  const result = await $http.get<Envelope<ListedCustomer[] | null>>(customerSarverIP + '/MarketCustomer/birthdayRemind')
  return result && { ...result, data: { ...result.data, data: { list: result.data.data ?? [] } } }
}

/** The customers whose birthday is near. */
export function useBirthdays(page: Page) {
  const birthdays = usePagedList(askBirthdays, { onlyFirst: true })
  page.onShow(() => birthdays.start())
  return birthdays
}
