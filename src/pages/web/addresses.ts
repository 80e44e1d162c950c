import type { Query } from '@/page'
import { system } from '@/platform/system'

/** Decodes an address once. One with a stray "%" stays as it is. */
export function decode(address: string) {
  try {
    return decodeURIComponent(address)
  } catch {
    return address
  }
}

/** The document that the query names, or else what the opener stored. Both may come plain or encoded. */
export const documentOr = (stored: () => string) => (query: Query) =>
  decode(query.file ? documentAddress(query) : stored())

/** iOS shows documents by itself; elsewhere a web page does. */
function documentAddress({ url = '', file }: Query) {
  return system.platform === 'ios' ? file : `${url}?file=${file}`
}

/** What a customer may get: the address without the agent's sign-in token. */
export function withoutToken(address: string) {
  return address.replace(/([?&])(token=[^&#]*(&|(?=#|$)))+/g, '$1').replace(/[?&](?=#|$)/g, '')
}
