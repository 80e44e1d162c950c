import { shallowReactive } from 'vue'
import { succeeded, type Envelope, type Result } from '@/http'
import { toast } from '@/prompts'

interface Paging {
  /** From 1. */
  page: number
  size: number
}
type Reply<Row> = Result<Envelope<{ list?: Row[]; total?: number }>> | undefined

export type PagedList<Row> = ReturnType<typeof usePagedList<Row>>

/** The reply of a service that gives all rows at once, as the list takes it. */
export function wholeList<Row>(result: Result<Envelope<Row[] | null>> | undefined): Reply<Row> {
  return result && { ...result, data: { ...result.data, data: { list: result.data?.data ?? [] } } }
}

/** After so many milliseconds without a reply the agent may ask again. */
const patience = 10_000

/**
 * A list that a service gives page by page; `PagedList.vue` draws it. Only the newest request counts: what arrives
 * after it was sent is dropped. `end` is said when there is no further page; with `onlyFirst` there never is one.
 */
export function usePagedList<Row, Filter extends object = object>(
  ask: (request: Paging & Filter) => Promise<Reply<Row>>,
  { size = 10, end = '暂无更多数据', onlyFirst = false } = {},
) {
  let filter = {} as Filter
  /** The last page that has come; 0 while not even the first has. */
  let loaded = 0
  let latest = 0

  const list = shallowReactive({
    /** The rows as they came, page by page. */
    pages: [] as Row[][],
    state: 'unasked' as 'unasked' | 'loading' | 'ready' | 'failed',
    /** The rows are those of the filter before. */
    outdated: false,
    /** The page that is asked for anew: until it comes, nothing can be done with its rows. */
    renewed: -1,
    /** How many rows there are on all pages together. */
    total: 0,
    get rows() {
      return this.pages.flat()
    },

    /** Begins anew, with another filter if one is given. The rows stay until others have come. */
    start(newFilter?: Filter) {
      if (newFilter) {
        filter = newFilter
        list.outdated = list.rows.length > 0
      }
      loaded = 0
      list.renewed = -1
      return load(1)
    },
    /** Goes on with the next page, which is the same again if it failed, or says that there is none. */
    async next() {
      if (list.state === 'failed') return load(loaded + 1)
      if (list.state !== 'ready' || onlyFirst) return
      if (loaded * size >= list.total) return toast(end)
      await load(loaded + 1)
    },
    /** Shows what has become of a row elsewhere. */
    change(isMeant: (row: Row) => boolean, values: Partial<Row>) {
      const changed = (row: Row) => (isMeant(row) ? { ...row, ...values } : row)
      list.pages = list.pages.map((rows) => (rows.some(isMeant) ? rows.map(changed) : rows))
    },
    /** Shows a row and those around it as they are now, in their place: the agent has been elsewhere with it. */
    async renew(isMeant: (row: Row) => boolean) {
      const position = list.pages.findIndex((rows) => rows.some(isMeant))
      if (position < 0 || list.state !== 'ready' || list.outdated) return
      list.renewed = position
      await load(position + 1)
      if (list.renewed !== position) return
      // Of rows that may have changed nothing can be used.
      loaded = 0
      Object.assign(list, { renewed: -1, outdated: true })
    },
    async retry() {
      if (list.state === 'failed') await list.next()
    },
    /** Empties the list until the next start; what is still on its way is dropped. */
    clear() {
      latest++
      Object.assign(list, { pages: [], state: 'unasked', outdated: false })
    },
  })

  async function load(page: number) {
    const request = ++latest
    list.state = 'loading'
    const call = ask({ ...filter, page, size }).then(
      (result) => (request === latest ? result : undefined),
      (failure) => {
        if (request === latest && list.state === 'loading') throw failure
      },
    )
    const answered = succeeded(call).then((reply) => {
      if (!reply) return
      const rows = reply.data?.list ?? []
      const total = reply.data?.total ?? 0
      // Where rows have come or gone, those of the later pages stand elsewhere now.
      const later = list.renewed === page - 1 && total === list.total ? list.pages.slice(page) : []
      const pages = [...list.pages.slice(0, page - 1), rows, ...later]
      loaded = pages.length
      Object.assign(list, { pages, total, state: 'ready', outdated: false, renewed: -1 })
    })
    const tired = new Promise((resolve) => setTimeout(resolve, patience))
    try {
      await Promise.race([answered, tired])
    } finally {
      // A late reply is welcome still, unless something else has been asked by then.
      if (request === latest && list.state === 'loading') list.state = 'failed'
    }
  }

  return list
}
