import { ref } from 'vue'
import type { Basis, Commission } from '@/domain/shie/commission'
import { readJson } from '@/domain/json'
import type { Page } from '@/page'
import { quoteText } from './message'

/** What the agent sends to the customer, and may change before. Another basis writes it anew. */
export function useQuoteText(page: Page) {
  page.bar.title = '分享报价'
  const commission = readJson(page.query.setcostList) as Commission
  const basis = ref<Basis>('net')
  const text = ref(quoteText(commission, 'net'))

  function write(wanted: Basis) {
    basis.value = wanted
    text.value = quoteText(commission, wanted)
  }
  return { basis, text, write }
}
