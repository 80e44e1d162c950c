import { shallowRef } from 'vue'
import { useEarlierQuotes } from '@/components/shie/earlierQuotes'
import { withdraw } from '@/components/shie/withdraw'
import { obstacleTo } from '@/domain/shie/obstacles'
import type { QuoteRow } from '@/domain/shie/quotes'
import { carQuote, carSettings } from '@/handover'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

export type OrderHistory = ReturnType<typeof useOrderHistory>

/** What the insurers have quoted for the car of an order, with what can be done about each quote. */
export function useOrderHistory(page: Page) {
  const order = carQuote.row.read()
  const quotes = useEarlierQuotes(order?.orderId)

  function open(quote: QuoteRow, state: number) {
    carQuote.row.write(quote)
    navigateTo(`/pages/shie/underdetails/underdetails?state=${state}`)
  }

  /** The quote whose policy is shown. */
  const issued = shallowRef<QuoteRow>()

  page.onLoad(() => order && quotes.start())

  return {
    order,
    quotes,
    issued,

    underwrite(quote: QuoteRow) {
      const obstacle = obstacleTo(quote, carSettings.insurers.read() ?? [])
      if (obstacle) return page.tell(obstacle, '提示')
      open(quote, 1)
    },
    showPolicy: (quote: QuoteRow) => void (issued.value = quote),
    pay: (quote: QuoteRow) => open(quote, 2),
    edit: ({ orderId }: QuoteRow) => navigateTo('/pages/shie/collectVehicleInfo', { orderId: String(orderId) }),

    async takeBack(quote: QuoteRow) {
      await withdraw(page, quote)
      await quotes.start()
    },

    openHistory({ orderId, supplierId, licenseNo, applicantName }: QuoteRow) {
      const whose = { licenseNo, applicantName: applicantName || order!.applicantName }
      navigateTo('/pages/shie/orderItem', { orderId: String(orderId), supplierId: String(supplierId), ...whose })
    },
  }
}
