import { computed, shallowRef } from 'vue'
import { earlierCity } from '@/components/shie/earlierCity'
import { withdraw } from '@/components/shie/withdraw'
import { isExpired, isRefused } from '@/domain/shie/obstacles'
import type { QuoteRow } from '@/domain/shie/quotes'
import { oneAtATime, pause } from '@/domain/timing'
import { carQuote, carSettings, lastCity } from '@/handover'
import { navigateTo, offeredAnywhere, switchTab } from '@/navigator'
import type { Page, Query } from '@/page'
import { useOrderList } from './orderList'

interface Step {
  text: string
  /** The one that brings the order forward. */
  main?: boolean
  run: (order: QuoteRow) => unknown
}

/** How an order's details are opened: they look whether its insurer refuses the car, or that has been looked at here. */
const byCard = '1'
const byButton = '0'

/** Where the agent quoted last: a phone that doesn't know it yet asks the platform. */
async function rememberCity() {
  const city = lastCity.read() ?? (await earlierCity())
  if (city) lastCity.write(city)
}

/** The agent's car quotes and orders, and what can be done with them. */
export function useCarOrders(page: Page) {
  const list = useOrderList(Number(page.query.idx ?? 0))
  /** The order whose policies are shown. */
  const insured = shallowRef<QuoteRow>()
  /** The one whose photos are. */
  const photographed = shallowRef<QuoteRow>()

  const isSame = (order: QuoteRow) => (other: QuoteRow) => other.priceItemId === order.priceItemId

  /** Shows the order as it is now, in its place: who withdraws one goes on with the next. */
  const renew = (order: QuoteRow) => list.orders.renew(isSame(order))

  function leaveFor(order: QuoteRow, route: string, query?: Query) {
    list.orders.leaveWith(isSame(order))
    navigateTo(route, query)
  }

  /** Among all orders one leads to its car's earlier quotes, in the other tabs to its details. */
  function goOn(order: QuoteRow, type = '') {
    const insurers = carSettings.insurers.read() ?? []
    carQuote.row.write(order)
    if (type === byButton && isRefused(order, insurers)) return page.tell('此车保司拒保', '提示')
    if (!list.tab) return leaveFor(order, '/pages/shie/order/details/details')
    if (isExpired(order, insurers)) return page.tell('保单已失效', '提示')
    leaveFor(order, '/pages/shie/underdetails/underdetails', { state: String(list.tab), type })
  }

  const once = oneAtATime()
  /** The list tells what has become of the order, whatever the platform answered. */
  const takeBack = (order: QuoteRow) =>
    once(async () => {
      await withdraw(page, order)
      offeredAnywhere<typeof renew>('renewCarOrder').forEach((renew) => void renew(order))
      // The next order moves under the finger: a second tap still means this one.
      await pause(1000)
    })()

  const edit: Step = {
    text: '编辑',
    run: (order) => leaveFor(order, '/pages/shie/collectVehicleInfo', { orderId: String(order.orderId) }),
  }
  const withdrawal: Step = { text: '撤回', run: takeBack }
  const history: Step = { text: '历史报价', run: (order) => goOn(order) }
  const photos: Step = { text: '补传影像', run: (order) => (photographed.value = order) }
  const underwriting: Step = { text: '去核保', main: true, run: (order) => goOn(order, byButton) }
  const payment: Step = { text: '去支付', main: true, run: (order) => goOn(order) }
  const policies: Step = { text: '电子保单', main: true, run: (order) => (insured.value = order) }

  /** What each tab offers. */
  const steps = [
    [edit, photos, { ...history, main: true }],
    [withdrawal, photos, underwriting],
    [withdrawal, photos, payment],
    [history, photos, policies],
  ]

  /** What there is to do where no order is found. */
  const offer = computed(() => {
    if (list.summary) return { text: '查看全部', run: list.showAll }
    const hasNone = !list.tab && !list.filter.searchKey
    return hasNone ? { text: '车险报价', run: () => navigateTo('/pages/shie/index') } : undefined
  })

  page.bar.title = '车险保单'
  page.offer({ renewCarOrder: renew })
  page.onLoad(() => {
    void rememberCity()
    void list.openTab(list.tab)
  })
  page.onBackPress(() => {
    switchTab('/pages/mine/index')
    return true
  })

  return {
    list,
    insured,
    photographed,
    open: (order: QuoteRow) => goOn(order, byCard),
    actionsOf: (order: QuoteRow) => steps[list.tab].map((step) => ({ ...step, run: () => step.run(order) })),
    offer,
  }
}
