import { navigateBack } from '@/navigator'
import type { Page } from '@/page'
import { usePolicies } from './usePolicies'

/** Finds policies while the agent types. */
export function usePolicySearch(page: Page) {
  const policies = usePolicies({ size: 100, onlyFirst: true })
  const search = (policyNo: string) => (policyNo ? policies.start({ policyNo }) : policies.clear())

  // The field is there before the page's code is: what has been typed by then counts too.
  page.onLoad(() => search(page.bar.search))
  page.onSearch(search)
  page.onSearchConfirm(search)
  page.onBarButton(() => navigateBack())
  return policies
}
