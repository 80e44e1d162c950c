import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { ListedCustomer } from '@/domain/customers/listed'
import { http } from '@/http'
import { isOnTop, offeredBelow, offeredByTab, redirectTo } from '@/navigator'
import type { Page } from '@/page'
import { customerService } from '@/services'
import type { CustomerTab } from './list'
import type { VisitorPage } from './wxListInfo'

/** Says which customer a WeChat visitor is. */
export function useBinding(page: Page) {
  const { id } = page.query
  /** Found by their own names only: who is still to be bound may have none in WeChat. */
  const customers = usePagedList<ListedCustomer, { customerName: string }>((request) =>
    http.get(customerServer + '/MarketCustomer/queryAll', { ...request }),
  )
  const search = (customerName: string) => customers.start({ customerName })

  async function bind({ id: customerId, customerName }: ListedCustomer) {
    if (!(await page.ask({ title: '提示', text: '是否绑定此客户？', about: customerName }))) return
    if (!(await customerService(page).form('/MarketCustomerWxInfo/bundledPhone', { id, customerId }))) return
    offeredBelow<VisitorPage>(page, '/pages/threeP/customer/wxListInfo')?.showBinding?.(customerId)
    offeredByTab<CustomerTab>('/pages/threeP/customer/list')?.showBinding?.(id, customerId)
    await page.tell('操作成功', '提示')
    if (isOnTop(page)) redirectTo(`/pages/threeP/customer/listInfo?id=${customerId}`)
  }

  page.onLoad(() => search(page.bar.search))
  page.onSearch(search)
  page.onSearchConfirm(search)

  return { customers, bind }
}
