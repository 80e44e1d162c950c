import { usePagedList, type PagingSettings } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { ListedCustomer, Visitor } from '@/domain/customers/listed'
import { customerToOpen, visitorToOpen } from '@/handover'
import { http, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'

type Reply<Row> = Envelope<{ list?: Row[]; total?: number }>

/** The rows whose name holds the text; all of them without one. */
const namedList = <Row>(path: string, paging?: PagingSettings) =>
  usePagedList<Row, { name?: string }>(
    ({ name = '', ...request }) =>
      http.get<Reply<Row>>(customerServer + path, { ...request, customerName: name, weixinNickname: name }),
    { end: '暂无更多客户', ...paging },
  )

export const useCustomers = (paging?: PagingSettings) => namedList<ListedCustomer>('/MarketCustomer/queryAll', paging)
export const useVisitors = (paging?: PagingSettings) => namedList<Visitor>('/MarketCustomerWxInfo/queryAll', paging)

const customerPage = '/pages/threeP/customer/listInfo'

/** Opens a customer's page, above the current one or in its place. */
export function openCustomer(customer: ListedCustomer, go = navigateTo) {
  customerToOpen.write(customer)
  go(`${customerPage}?id=${customer.id}`)
}

/** A visitor who is a customer has no other page than the customer's. */
export function openVisitor(visitor: Visitor, go = navigateTo) {
  if (visitor.customerId) return go(`${customerPage}?id=${visitor.customerId}`)
  visitorToOpen.write(visitor)
  go('/pages/threeP/customer/wxListInfo')
}
