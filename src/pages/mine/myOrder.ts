import { ref } from 'vue'
import type { CardAction } from '@/components/records/SummaryCard.vue'
import { usePagedList } from '@/components/usePagedList'
import { productServer } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { fact } from '@/domain/facts/fact'
import { namedStates, stateFrom, type Summary } from '@/domain/facts/summary'
import { receiptUrl } from '@/handover'
import { formBody, http } from '@/http'
import { isOnTop, navigateTo, reLaunch } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { productService } from '@/services'
import { userInfo, withToken } from '@/session'

interface Order {
  id: string
  prodName: string
  makeDate?: string
  insuredCode?: string
  insuredStatus: Code
  /** Who is part of it. */
  apiInsuredDataList?: { label: string; dataLabel?: string }[]
}

export const orderStates = namedStates({ waiting: '0 待提交', good: '1 核保成功 | 2 已承保 | 3 生效' })

export function orderSummary(order: Order): Summary {
  const { prodName, makeDate, insuredCode, insuredStatus, apiInsuredDataList: persons = [] } = order
  return {
    title: prodName,
    state: stateFrom(orderStates, insuredStatus, '未知状态'),
    figures: [fact('投保时间', makeDate)],
    facts: [
      ...persons.map(({ label, dataLabel }) => fact(label === 'insuredName' ? '被保人' : '投保人', dataLabel)),
      insuredCode ? fact('投保单号', insuredCode, 'code') : fact('投保单号', '待生成'),
    ],
  }
}

interface Filter {
  insuredStatus: string
}

/** The agent's applications by their state, as the first version of the app listed them. */
export function useOlderOrders(page: Page) {
  const size = 10
  const state = ref(page.query.status ?? '')
  const orders = usePagedList<Order, Filter, { list?: Order[]; lastPage?: number }>(
    (request) =>
      http.post(
        productServer + '/api/insured/selectProductName',
        { ...request, agentCode: userInfo().agentCode },
        formBody,
      ),
    // The service tells the number of its last page, not that of the rows.
    { size, end: '没有更多数据了', total: ({ lastPage = 0 }) => lastPage * size },
  )

  function show(position: number) {
    state.value = orderStates[position].code
    orders.start({ insuredStatus: state.value })
  }

  /** Leads to the page on which the customer confirms the policy, if there is one. */
  async function confirm(order: Order) {
    const { id: insuredId, prodName, apiInsuredDataList: persons = [] } = order
    const about = [prodName, ...persons.map(({ dataLabel }) => dataLabel)].filter(Boolean).join('\n')
    if (!(await page.ask({ text: '是否回执当前投保单', about }))) return toast('已取消')
    const reply = await productService(page).form<string | null>('/api/insured/receipt', { insuredId })
    if (!reply || !isOnTop(page)) return
    if (!reply.data) return toast('没有取到回执页面，请稍后再试')
    receiptUrl.write(withToken(reply.data))
    reLaunch('/pages/mine/returnReceipt')
  }

  /** What has no action is done elsewhere. */
  function actionsOf(order: Order): CardAction[] {
    const is = (state: number) => sameCode(order.insuredStatus, state)
    const view = () => navigateTo('/pages/mine/myOrderDetail?type=1&id=' + order.id)
    return [
      ...(is(0) ? [{ text: '删除' }] : [{ text: '查看', run: view }]),
      ...(is(1) ? [{ text: '撤单' }] : []),
      ...(is(3) ? [{ text: '保单回执' }] : []),
      ...(state.value === '3' ? [{ text: '回执回销', main: true, run: () => confirm(order) }] : []),
    ]
  }

  page.onLoad(() => {
    orders.start({ insuredStatus: state.value })
  })
  return { state, orders, show, actionsOf }
}
