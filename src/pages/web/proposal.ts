import { decode } from '@/domain/addresses'
import type { Query } from '@/page'
import type { LinkCard, ServedCard } from '@/sharing'

/** How the proposal service describes a proposal book, a web page. */
interface Proposal extends ServedCard {
  token?: string
}

/** The proposal that the opener passed in the query. */
export function readProposal({ obj = '' }: Query): Partial<Proposal> {
  try {
    return JSON.parse(decode(obj))
  } catch {
    return {}
  }
}

export function proposalCard(query: Query, href: string): LinkCard {
  const { title = '', desc = '', img } = readProposal(query)
  return { href, title, summary: desc, imageUrl: img }
}
