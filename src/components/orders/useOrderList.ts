import { useListFilter, type FilterFields } from '@/components/useListFilter'
import { usePagedList } from '@/components/usePagedList'
import { productServer } from '@/config'
import { sameCode } from '@/domain/codes'
import type { OrderButton } from '@/domain/orders/buttons'
import type { Order } from '@/domain/orders/order'
import type { States } from '@/domain/orders/states'
import { oneAtATime } from '@/domain/timing'
import { sale } from '@/handover'
import { formBody, http } from '@/http'
import type { Page } from '@/page'
import { press } from './steps'
import { useOrderTools, type ListActions } from './tools'

/** What one order list does and another doesn't. */
export interface OrderListProfile {
  path: string
  /** Asked for with every page. */
  fixed?: Record<string, string>
  filter?: FilterFields
  /** Pulling the list down takes the filter away. */
  forgetsFilter?: boolean
  /** The row as its service sends it, if that isn't as orders are. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- services have rows of their own
  read?: (row: any) => Order
  states?: States
  /** All that an order can ever offer. */
  buttonsOf: (order: Order) => readonly OrderButton[]
}

/** What the lists offer to whoever changes an order. */
export interface ShownOrders {
  reloadOrders: ListActions['reload']
  /** Shows the order as it is now. */
  renewOrder(id: string): void
}

/** Behind these buttons the order is only looked at. */
const looks = ['查看', '电子保单']

export type OrderList = ReturnType<typeof useOrderList>

/** The agent's applications and policies, and what can be done with them. Drawn by `OrderList.vue`. */
export function useOrderList(page: Page, profile: OrderListProfile) {
  const { path, fixed, filter: fields, read } = profile
  const narrowing = useListFilter(fields, reload)
  const { asked, summary, takeFilter, clearFilter } = narrowing
  let reloading: ReturnType<typeof setTimeout>

  const orders = usePagedList<Order>(
    ({ page, size }) => http.post(productServer + path, { page, size, ...fixed, ...asked.value }, formBody),
    { end: '已是最后一页', rows: ({ list = [] }) => (read ? list.map(read) : list) },
  )

  /** The rows that are still there can't be used: they have changed. */
  function reload(delay = 0) {
    orders.outdate()
    clearTimeout(reloading)
    reloading = setTimeout(() => {
      takeFilter()
      orders.reload()
    }, delay)
  }

  const tools = useOrderTools(page, { reload, clearFilter })

  /** A second tap while a step is under way is the same tap again. */
  const once = oneAtATime()
  function act(order: Order, button: OrderButton) {
    return once(async () => {
      // What the agent does on the page that it opens, the list doesn't offer again.
      orders.leaveWith(({ id }) => sameCode(id, order.id), looks.includes(button[0]))
      await press(button, order, tools)
    })()
  }

  const renewOrder = (id: string) => void orders.renew((order) => sameCode(order.id, id))
  page.offer({ reloadOrders: reload, renewOrder } satisfies ShownOrders)
  // Who only looks up something goes on with the sale under way.
  if (!page.query.looks) page.onShow(sale.informData.remove)
  page.onPullDownRefresh(() => {
    const before = summary.value
    if (profile.forgetsFilter) clearFilter()
    takeFilter()
    // Where those of another filter don't come, nothing can be done with these.
    if (summary.value !== before) orders.outdate()
  })
  page.onUnload(() => clearTimeout(reloading))
  page.onReady(() => {
    takeFilter()
    orders.start()
  })

  return { profile, orders, tools, act, ...narrowing }
}
