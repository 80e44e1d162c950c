import { useQuoteBoard } from '@/components/shie/useQuoteBoard'
import { quoteRequest } from '@/domain/shie/requests'
import { carQuote, carSettings } from '@/handover'
import type { Page } from '@/page'

/** Asks all insurers that the agent has chosen. */
export function useQuotes(page: Page) {
  const covers = carSettings.covers.read() ?? []
  return useQuoteBoard(page, 'quote', (form, repeat) =>
    (carQuote.insurers.read() ?? []).map((insurer) => ({
      asked: insurer,
      name: insurer.companyName,
      car: insurer.carInfo ?? form.carInfo,
      body: () => quoteRequest(form, insurer, covers, repeat),
    })),
  )
}
