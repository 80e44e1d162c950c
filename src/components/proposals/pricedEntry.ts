import { markRaw, reactive, type Raw } from 'vue'
import { useTrial } from '@/components/trial/useTrial'
import type { Entry } from '@/domain/proposals/entries'
import { takePrice } from '@/domain/proposals/pricing'
import type { Product } from '@/domain/trial/product'
import { isOnTop } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'

export interface PricedEntry extends Entry {
  /** The persons for whom the price was last asked, and the day. */
  persons: string
  pricedOn: string
  /** By what is known, the insured can't have the product. */
  isOutOfAge: boolean
  /**
   * The product as it was when it was opened or last priced, as a text that no change can reach. Empty while its first
   * price for the persons is on its way.
   */
  kept: string
  trial: Raw<Pick<ReturnType<typeof useTrial>, 'price' | 'settled' | 'pending'>>
}

/** Whether the entry still shows a price from before: a new one is on its way, or didn't come. */
export const isOutdated = ({ tip, trial }: PricedEntry) => tip !== '' || trial.pending.value

/** A product that takes over its prices as they come. */
export function newEntry(page: Page, { id, prodName, insOrganCodeId, prodSort }: Product) {
  const trial = useTrial({
    during: page.during,
    take({ productRateVO }) {
      takePrice(entry.product, productRateVO)
      entry.tip = ''
      keep(entry)
    },
    miss(reason) {
      entry.tip = reason
      if (!entry.isOutOfAge && isOnTop(page)) toast(reason, { duration: 2500 })
    },
  })
  const entry: PricedEntry = reactive({
    product: { id, prodName, insOrganCodeId, prodSort },
    tip: '',
    persons: '',
    pricedOn: '',
    isOutOfAge: false,
    kept: '',
    trial: markRaw(trial),
  })
  return entry
}

export function keep(entry: PricedEntry) {
  entry.kept = JSON.stringify([entry.product, entry.tip])
}

/** Takes back what was chosen since there was a price, if there is none for it. */
export function restore(entry: PricedEntry) {
  if (entry.tip && entry.kept) [entry.product, entry.tip] = JSON.parse(entry.kept)
}
