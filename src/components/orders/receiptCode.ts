import { ref } from 'vue'
import { useSmsCode } from '@/components/smsCode'
import type { Order } from '@/domain/orders/order'
import type { Page } from '@/page'
import type { OrderTools } from './tools'

/** Where a customer confirms that the policy has come, and who that is. */
export interface ReceiptPage {
  htmlPath: string
  appntName: string
  appntMobile: string
}

/** What has been done for the code of one application. */
export type ReceiptCode = ReturnType<typeof createCode>

function createCode({ page, ask }: OrderTools, order: Order) {
  const code = useSmsCode(page, () => ask({ method: 'get', path: '/BaiNian/sendMessage' }, order))
  return { code, typed: ref(''), agreed: ref(false) }
}

/** Kept as long as the list is open: the agent may close the sheet and look at another order meanwhile. */
const codes = new WeakMap<Page, Map<string, ReceiptCode>>()

export function codeFor(tools: OrderTools, order: Order) {
  const ofPage = codes.get(tools.page) ?? new Map<string, ReceiptCode>()
  codes.set(tools.page, ofPage)
  const entry = ofPage.get(order.id) ?? createCode(tools, order)
  ofPage.set(order.id, entry)
  return entry
}
