import { computed, shallowRef } from 'vue'
import { relay } from '@/components/shie/relay'
import { useRecord } from '@/components/useRecord'
import { writeJson } from '@/domain/json'
import { isRefused } from '@/domain/shie/obstacles'
import type { OrderDetail } from '@/domain/shie/orderDetail'
import type { QuoteRow } from '@/domain/shie/quotes'
import { carQuote, carSettings } from '@/handover'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

/** An order as the platform holds it, and the step that comes next: whoever opens the page names it by `state`. */
export function useOrderDetail(page: Page) {
  page.bar.title = '订单详情'
  const row = carQuote.row.read()

  const { data, state, load } = useRecord(async () => {
    const id = encodeURIComponent(String(row?.orderId))
    return (await relay(page).get<OrderDetail>('orderDetail/' + id))?.data
  })
  page.onLoad(() => row && load())

  const order = computed((): Partial<OrderDetail> => data.value ?? {})
  const isDeclined = computed(() => {
    const { configId, exInfoList = '' } = order.value
    const insurers = carSettings.insurers.read() ?? []
    return page.query.type === '1' && isRefused({ configId, policyExtInfo: exInfoList }, insurers)
  })

  /** Whose policies and whose photos are shown over the page. */
  const policies = shallowRef<Pick<QuoteRow, 'orderId' | 'licenseNo' | 'freameNo'>>()
  const photos = shallowRef<QuoteRow>()

  function underwrite() {
    const { priceItemId, configId } = order.value
    const { supplierId, orderId } = row!
    const ids = Object.entries({ priceItemId, configId, supplierId, orderId })
    const query = Object.fromEntries(ids.map(([name, id]) => [name, String(id ?? '')]))
    navigateTo('/pages/shie/underwriting/underwriting', query)
  }

  function showPolicies() {
    const { licenseNo, frameNo } = order.value.carInfo ?? {}
    policies.value = { orderId: row?.orderId, licenseNo: licenseNo || '--', freameNo: frameNo || '--' }
  }

  /** Some need what the platform tells of the order. */
  const steps: Record<string, { text: string; run: () => void; needsOrder?: boolean }> = {
    1: { text: '申请核保', run: underwrite, needsOrder: true },
    2: { text: '去支付', run: () => navigateTo('/pages/shie/payment/payment') },
    3: { text: '电子保单', run: showPolicies },
  }

  return {
    row,
    order,
    state,
    load,
    isDeclined,
    policies,
    photos,
    step: steps[page.query.state],
    share: () => navigateTo('/pages/shie/setcost/setcost', { insureList: writeJson(order.value) }),
  }
}
