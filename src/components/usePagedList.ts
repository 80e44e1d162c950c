import { shallowRef } from 'vue'
import { succeeded, type Envelope, type Result } from '@/http'
import { showNotice } from '@/notices'

interface Paging {
  /** From 1. */
  page: number
  size: number
}
type Reply<Row> = Result<Envelope<{ list?: Row[]; total?: number }>> | undefined

/**
 * The rows of a list that a service gives page by page. What arrives after a newer request was sent is dropped, and a
 * page that failed is asked again by the next `next()`.
 */
export function usePagedList<Row, Filter extends object = object>(
  ask: (request: Paging & Filter) => Promise<Reply<Row>>,
  { size = 10, end = '暂无更多数据' } = {},
) {
  const rows = shallowRef<Row[]>([])
  let filter = {} as Filter
  /** The last page that has come; 0 while not even the first has. */
  let loaded = 0
  let total = 0
  let latest = 0
  /** A page is on its way, or there is nothing to go on with. */
  let halted = false

  async function load(page: number) {
    const request = ++latest
    halted = true
    const call = ask({ ...filter, page, size }).then(
      (result) => (request === latest ? result : undefined),
      (failure) => {
        if (request === latest) throw failure
      },
    )
    const reply = await succeeded(call)
    if (request === latest) halted = false
    if (!reply) return

    const list = reply.data?.list ?? []
    rows.value = page === 1 ? list : [...rows.value, ...list]
    loaded = page
    total = reply.data?.total ?? 0
  }

  return {
    rows,
    /** Begins anew, with another filter if one is given. */
    start(newFilter = filter) {
      filter = newFilter
      loaded = 0
      return load(1)
    },
    /** Goes on with the next page, or says that there is none. */
    async next() {
      if (halted) return
      if (loaded && loaded * size >= total) return showNotice(end)
      await load(loaded + 1)
    },
    /** Empties the list until the next start; what is still on its way is dropped. */
    clear() {
      latest++
      halted = true
      rows.value = []
    },
  }
}
