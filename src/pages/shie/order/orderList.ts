import { computed, reactive, ref } from 'vue'
import { usePagedList } from '@/components/usePagedList'
import { carServer } from '@/config'
import type { NamedCode } from '@/domain/codes'
import { insurersOf, orderTabs, type OrderFilter } from '@/domain/shie/orderFilter'
import { orderStates, type QuoteRow } from '@/domain/shie/quotes'
import { carSettings } from '@/handover'
import { http, type Envelope } from '@/http'

interface ListedOrders {
  list?: QuoteRow[]
  /** How many pages there are. */
  pages?: number
}

/** What the drawer asks for. */
export type Chosen = Omit<OrderFilter, 'searchKey'>

const size = 10
const noDays = { startDateTime: '', endDateTime: '' }

/** Car orders by how far they have come, narrowed by what the agent looks for. */
export function useOrderList(firstTab: number) {
  const insurers = insurersOf(carSettings.insurers.read() ?? [])
  const tab = ref(firstTab)
  const filter = reactive<OrderFilter>({ status: '', companyCode: '', ...noDays, searchKey: '' })

  const orders = usePagedList<QuoteRow, OrderFilter, ListedOrders>(
    ({ page: pageIndex, size: pageSize, ...asked }) => {
      const query = { pageIndex, pageSize, ...asked, all: !asked.status }
      return http.get<Envelope<ListedOrders | null>>(`${carServer}/shie/api/orderList`, query)
    },
    { size, end: '没有更多了', total: ({ pages = 0 }) => pages * size },
  )

  function find(change: Partial<OrderFilter>) {
    Object.assign(filter, change)
    return orders.start({ ...filter })
  }

  function openTab(position: number) {
    tab.value = position
    orders.clear()
    return find({ status: orderTabs[position].status, ...noDays })
  }

  /** What was chosen in the drawer is looked for among all orders. */
  function narrow(chosen: Chosen) {
    tab.value = 0
    return find(chosen)
  }

  /** What the list is narrowed by, in words. */
  const summary = computed(() => {
    const named = (codes: string, list: NamedCode[]) =>
      codes.split(',').map((code) => list.find((row) => row.code === code)?.name)
    const { status, companyCode, startDateTime, endDateTime } = filter
    const states = tab.value ? [] : named(status, orderStates)
    const days = startDateTime && `${startDateTime} 至 ${endDateTime}`
    return [...states, ...named(companyCode, insurers), days].filter(Boolean).join('、')
  })

  return reactive({
    tab,
    filter,
    orders,
    summary,
    openTab,
    narrow,
    search: () => find(noDays),
    showAll: () => find({ status: orderTabs[tab.value].status, companyCode: '', ...noDays }),
  })
}
