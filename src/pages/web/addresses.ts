import { decode, isAddress } from '@/domain/addresses'
import type { Query } from '@/page'
import { system } from '@/platform/system'

/** An address that was stored encoded as a whole becomes readable; one that was not keeps its escapes. */
const plain = (address: string) => (isAddress(address) ? address : decode(address))

/** The document that the query names, or else what the opener stored. */
export const documentOr =
  (stored: () => string) =>
  ({ url = '', file }: Query) => {
    if (!file) return plain(stored())
    // iOS shows documents by itself; elsewhere a web page does.
    return system.platform === 'ios' ? plain(file) : `${plain(url)}?file=${plain(file)}`
  }
