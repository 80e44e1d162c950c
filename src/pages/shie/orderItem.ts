import { computed } from 'vue'
import { useEarlierQuotes } from '@/components/shie/earlierQuotes'
import { sameCode, type Code } from '@/domain/codes'
import { fact, type Fact } from '@/domain/facts/fact'
import type { Summary } from '@/domain/facts/summary'
import type { QuoteRow } from '@/domain/shie/quotes'
import type { Page } from '@/page'

/** The prices that were quoted for an order, by one insurer or by all. */
export function usePriceHistory(page: Page) {
  const { orderId, supplierId, licenseNo, applicantName } = page.query
  const quotes = useEarlierQuotes(orderId, supplierId)
  page.onLoad(() => quotes.start())
  return {
    quotes,
    /** Whose car it is: as the page before knows, or as the quotes say. */
    header: computed(() => ({
      plate: licenseNo ?? quotes.rows[0]?.licenseNo,
      applicant: applicantName ?? quotes.rows[0]?.applicantName,
    })),
  }
}

const amount = (caption: string, value: Code, kind?: Fact['kind']) =>
  fact(caption, sameCode(value, '') ? '--' : `￥${value}`, kind)

export const summaryOf = (quote: QuoteRow): Summary => ({
  title: quote.supplierName,
  picture: quote.companyLogoUrl,
  figures: [amount('保费合计', quote.totalPremium, 'price'), fact('报价时间', quote.priceTime)],
  facts: [amount('交强险', quote.ciPremium), amount('商业险', quote.biPremium), amount('车船税', quote.carShipTax)],
})
