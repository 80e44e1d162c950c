import { useVisits } from '@/components/customers/useVisits'
import type { Page } from '@/page'

/** What a customer did in WeChat. One whom WeChat doesn't know did nothing. */
export function useNews(page: Page) {
  const { id: customerWxId } = page.query
  const visits = useVisits()
  page.onLoad(() => customerWxId && visits.start({ customerWxId }))
  return { visits, isKnown: Boolean(customerWxId) }
}
