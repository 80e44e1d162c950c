import { encodeAddress } from '@/domain/addresses'
import type { CatalogueProduct } from '@/domain/catalogue'
import { insurerRule } from '@/insurers'

export type ProductRoute =
  { to: 'web' | 'webInsure'; address: string } | { to: 'popup'; address: string; shareOnly: boolean } | { to: 'detail' }

/** Only the first placeholder is the agent's; a link without one is used as it stands. */
function ownLink(link: string, agentCode: string) {
  const placeholder = '${agentCode}'
  return link.includes(placeholder) ? encodeAddress(link.replace(placeholder, () => agentCode)) : link
}

/** Where a tapped product is sold. `hostedLink` is the address of its page in the agency's hosted catalogue. */
export function routeProduct(
  { id, prodLink, insOrganCodeId }: CatalogueProduct,
  hostedLink: string,
  agentCode = '',
): ProductRoute {
  const { hosted, ownPages } = insurerRule(insOrganCodeId).salesPlace ?? {}
  if (hosted && !hosted.except?.includes(id) && (hosted.only?.includes(id) ?? true)) {
    if (hosted.as === 'shared') return { to: 'popup', address: hostedLink, shareOnly: true }
    return { to: hosted.as === 'shareable' ? 'webInsure' : 'web', address: hostedLink }
  }
  if (!prodLink) return { to: 'detail' }
  const address = ownLink(prodLink, agentCode)
  return ownPages ? { to: 'popup', address, shareOnly: ownPages === 'shared' } : { to: 'web', address }
}
