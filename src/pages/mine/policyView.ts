import { showPolicy, type PolicyReply } from '@/components/orders/policy'
import { useRecord } from '@/components/useRecord'
import { loadPolicyView } from '@/insurers/views'
import { wanted } from '@/http'
import { isOnTop } from '@/navigator'
import type { Page } from '@/page'
import { productService } from '@/services'

/** A policy as its insurer knows it, to be read. */
export function usePolicyView(page: Page) {
  const service = productService(page)

  const policy = useRecord(async () => {
    const { request, read } = await loadPolicyView(page.route)
    const { method, path, idName = 'insuredId' } = request
    const ask = method === 'get' ? service.get : service.form
    const reply = await ask<object>(path, { [idName]: page.query.id ?? '' })
    const found = wanted(reply, reply?.data)
    return found && read(found, page.query)
  })

  /** Opens the electronic policy of one person. */
  async function openDocument({ path, values }: { path: string; values: Record<string, string> }) {
    const reply = await service.form<PolicyReply>(path, values)
    if (reply && isOnTop(page)) await showPolicy(reply.data)
  }

  page.onLoad(policy.load)
  return { ...policy, openDocument }
}
