import { reactive } from 'vue'
import type { PricedEntry } from '@/components/proposals/pricedEntry'
import { useEntries } from '@/components/proposals/useEntries'
import { useProductPicker } from '@/components/proposals/useProductPicker'
import { useBookSubmission } from '@/components/proposals/useBookSubmission'
import {
  newPersonalPlan,
  personalPlanFaults,
  personalPlanRequest,
  personsOfPlan,
} from '@/domain/proposals/personalPlan'
import type { Product } from '@/domain/trial/product'
import type { Page } from '@/page'

/** A proposal book for one insured. Opened from a product, it begins with that one. */
export function usePersonalPlan(page: Page) {
  const plan = reactive(newPersonalPlan<PricedEntry>())
  const entries = useEntries(page, { kind: 'personal', bundles: () => [plan], personsOf: personsOfPlan })
  const picker = useProductPicker(page, entries)
  const { submit, keep } = useBookSubmission(page, {
    entries,
    faults: () => personalPlanFaults(plan),
    request: () => personalPlanRequest(plan),
    history: '/pages/threeP/prospectus/list?type=1',
  })

  async function beginWith(product: Product) {
    const entry = await entries.quote(product)
    if (!entry) return
    const adding = entries.add(plan, entry)
    // The agent has done nothing yet, be it before the price comes or after.
    keep()
    await adding
    keep()
  }

  page.onLoad(({ productId: id, prodName, prodSort, insOrganCodeId }) => {
    if (id) beginWith({ id, prodName, prodSort, insOrganCodeId })
  })

  return { plan, entries, picker, submit }
}
