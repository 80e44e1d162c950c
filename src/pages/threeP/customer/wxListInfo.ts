import { shallowReactive } from 'vue'
import { openVisitor } from '@/components/customers/useCustomerLists'
import { useVisits } from '@/components/customers/useVisits'
import type { Visitor } from '@/domain/customers/listed'
import { visitorToOpen } from '@/handover'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

/** What the page offers to the one above it. */
export interface VisitorPage {
  showBinding(customerId: string): void
}

export function useVisitor(page: Page) {
  const visitor = shallowReactive<Partial<Visitor>>(visitorToOpen.read() ?? {})
  visitorToOpen.remove()
  const visits = useVisits()

  /** Who is a customer already has a page of their own. */
  const bind = () =>
    visitor.customerId
      ? openVisitor(visitor as Visitor)
      : navigateTo(`/pages/threeP/customer/relationPList?id=${visitor.id}`)

  page.offer({ showBinding: (customerId) => void (visitor.customerId = customerId) } satisfies VisitorPage)
  page.onLoad(() => visitor.id && visits.start({ customerWxId: visitor.id }))

  return { visitor, visits, bind }
}
