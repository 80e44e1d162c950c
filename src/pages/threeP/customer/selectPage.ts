import { openCustomer, openVisitor, useCustomers, useVisitors } from '@/components/customers/useCustomerLists'
import type { ListedCustomer, Visitor } from '@/domain/customers/listed'
import { navigateBack, offeredBelow, redirectTo } from '@/navigator'
import type { Page } from '@/page'

/** The page that has a customer picked here. */
const pickingPage = '/pages/threeP/customer/prodInfoAdd'

/** Searches the customers or the WeChat visitors, to open one of them or to hand a customer back to the page below. */
export function useCustomerSearch(page: Page) {
  const { tabNum, topFun: picks } = page.query
  const ofVisitors = tabNum === '1'
  const paging = { size: 100, onlyFirst: true }
  const customers = useCustomers(paging)
  const visitors = useVisitors(paging)
  if (ofVisitors) page.bar.placeholder = '请输入微信名称进行搜索'

  const list = ofVisitors ? visitors : customers
  const search = (name: string) => (name ? list.start({ name }) : list.clear())

  function chooseCustomer(customer: ListedCustomer) {
    if (!picks) return openCustomer(customer, redirectTo)
    offeredBelow<{ takeCustomer(customer: ListedCustomer): void }>(page, pickingPage)?.takeCustomer?.(customer)
    navigateBack()
  }

  /** Who isn't found may be new. */
  const offer =
    ofVisitors || picks ? undefined : { text: '添加新客户', run: () => redirectTo('/pages/threeP/customer/addList') }

  const chooseVisitor = (visitor: Visitor) => openVisitor(visitor, redirectTo)

  // The field is there before the page's code is: what has been typed by then counts too.
  page.onLoad(() => search(page.bar.search))
  page.onSearch(search)
  page.onSearchConfirm(search)
  page.onBarButton(() => navigateBack())

  return { ofVisitors, customers, visitors, offer, chooseCustomer, chooseVisitor }
}
