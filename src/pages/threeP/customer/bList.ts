import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { ListedCustomer } from '@/domain/customers/listed'
import { http, type Envelope } from '@/http'
import type { Page } from '@/page'

const askBirthdays = () => http.get<Envelope<ListedCustomer[]>>(customerServer + '/MarketCustomer/birthdayRemind')

/** The customers whose birthday is near. */
export function useBirthdays(page: Page) {
  const birthdays = usePagedList(askBirthdays, { rows: (customers) => customers })
  page.onShow(() => birthdays.start())
  return birthdays
}
