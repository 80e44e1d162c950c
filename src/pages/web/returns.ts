import type { Query } from '@/page'

/**
 * The app page that a web page asks for, if it is one of the listed routes with none but its listed query keys.
 * Its values stay as they stand in the address.
 */
export function returnPage(address: unknown, returns: Record<string, string[]> = {}) {
  const [, route, search = ''] = /^([^?]*)\??(.*)$/s.exec(String(address))!
  const keys = Object.entries(returns).find(([listed]) => listed === route)?.[1]
  const pairs = search.split('&').filter(Boolean)
  const query: Query = Object.fromEntries(pairs.map((pair) => /^([^=]*)=?(.*)$/s.exec(pair)!.slice(1)))
  if (keys && Object.keys(query).every((key) => keys.includes(key))) return { route, query }
}
