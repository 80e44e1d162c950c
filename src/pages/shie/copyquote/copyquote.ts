import { useQuoteBoard } from '@/components/shie/useQuoteBoard'
import { packageRequest } from '@/domain/shie/requests'
import { carQuote } from '@/handover'
import type { Page } from '@/page'

/** Asks for the packages that the agent has chosen. */
export function useFastQuotes(page: Page) {
  const packages = carQuote.chosenPackages.read() ?? []
  return useQuoteBoard(page, 'fastQuote', (form, repeat) =>
    packages.map((chosen) => ({
      asked: chosen,
      name: chosen.supplierName,
      car: form.carInfo,
      body: () => packageRequest(form, chosen, repeat),
    })),
  )
}
