import { reactive } from 'vue'
import type { PricedEntry } from '@/components/proposals/pricedEntry'
import { useEntries } from '@/components/proposals/useEntries'
import { useProductPicker } from '@/components/proposals/useProductPicker'
import { useBookSubmission } from '@/components/proposals/useBookSubmission'
import {
  comparisonFaults,
  comparisonRequest,
  mostSchemes,
  newComparison,
  personsOfComparison,
} from '@/domain/proposals/comparison'
import type { Bundle } from '@/domain/proposals/entries'
import { toast } from '@/prompts'
import type { Page } from '@/page'

/** Compares several schemes for the same two persons. */
export function useComparison(page: Page) {
  const comparison = reactive(newComparison<PricedEntry>())
  const entries = useEntries(page, {
    kind: 'comparison',
    bundles: () => comparison.schemes,
    personsOf: () => personsOfComparison(comparison),
  })
  const picker = useProductPicker(page, entries)
  const { submit } = useBookSubmission(page, {
    entries,
    faults: () => comparisonFaults(comparison),
    request: () => comparisonRequest(comparison),
    history: '/pages/threeP/prospectus/listC',
  })

  function addScheme() {
    if (comparison.schemes.length < mostSchemes) comparison.schemes.push({ entries: [] })
    else toast(`最多可以添加${mostSchemes}套方案`)
  }

  async function removeScheme(scheme: Bundle<PricedEntry>) {
    if (!(await page.ask({ text: '是否删除此方案？' }))) return
    comparison.schemes = comparison.schemes.filter((other) => other !== scheme)
  }

  return { comparison, entries, picker, addScheme, removeScheme, submit }
}
