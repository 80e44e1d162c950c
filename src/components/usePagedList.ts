import { shallowReactive } from 'vue'
import { pause } from '@/domain/timing'
import { succeeded, type Envelope, type Result } from '@/http'

interface Paging {
  /** From 1. */
  page: number
  size: number
}

/** The rows of one page, as most services give them. */
interface Listed<Row> {
  list?: Row[]
  /** How many rows all pages have together. Without it there is one page only. */
  total?: number
}

export interface PagingSettings {
  size?: number
  /** Said below the last row, once all are there. */
  end?: string
  /** The list ends with its first page, whatever else there is. */
  onlyFirst?: boolean
}

interface Settings<Row, Data> extends PagingSettings {
  /** Reads them from the reply's `data`, where that isn't the usual list. */
  rows?: (data: Data) => Row[]
  total?: (data: Data) => number | undefined
}

export type PagedList<Row> = ReturnType<typeof usePagedList<Row>>

/** After so many milliseconds without a reply the agent may ask again. */
const patience = 10_000

/**
 * A list that a service gives page by page, or at once; `PagedList.vue` draws it. Only the newest request counts: what
 * arrives after it was sent is dropped. The list shows its failures itself, so it takes the bare request:
 *
 *   const orders = usePagedList<Order>((request) => http.post(address, { ...request }, formBody))
 */
export function usePagedList<Row, Filter extends object = object, Data = Listed<Row>>(
  ask: (request: Paging & Filter) => Promise<Result<Envelope<Data | null>> | void>,
  {
    size = 10,
    end = '暂无更多数据',
    onlyFirst = false,
    rows: rowsOf = (data) => (data as Listed<Row>).list ?? [],
    total: totalOf = (data) => (data as Listed<Row>).total,
  }: Settings<Row, Data> = {},
) {
  let filter = {} as Filter
  let latest = 0
  /** The page that was asked for last. */
  let asked = 1
  const none = () => false
  /** The row for which a page was asked for anew. */
  let isRenewed: (row: Row) => boolean = none
  /** The row with which the agent has gone elsewhere, as `renew` takes it. */
  let left: [isMeant: (row: Row) => boolean, mayStay?: boolean] | undefined

  const list = shallowReactive({
    /** The rows as they came, page by page. */
    pages: [] as Row[][],
    state: 'unasked' as 'unasked' | 'loading' | 'ready' | 'failed',
    /** The rows are those of the filter before, or have changed: nothing can be done with them. */
    outdated: false,
    /** The page whose rows may have changed: nothing can be done with them until they have come anew. */
    renewed: -1,
    /** How many rows there are on all pages together, if the service tells. */
    total: undefined as number | undefined,
    end,
    get rows() {
      return this.pages.flat()
    },
    /** Told without a look at each of a thousand rows. */
    get isEmpty() {
      return this.pages.every((rows) => !rows.length)
    },
    /** There is no further page. */
    get isComplete() {
      const { state, total, pages } = this
      return state === 'ready' && !onlyFirst && total !== undefined && pages.length * size >= total
    },

    /** Begins anew, with another filter if one is given. The rows stay until others have come. */
    start(newFilter?: Filter) {
      if (newFilter) {
        filter = newFilter
        list.outdated = !list.isEmpty
      }
      if (list.outdated) list.renewed = -1
      isRenewed = none
      return load(1)
    },
    /** Begins anew because something has changed: until the rows have come, nothing can be done with them. */
    reload() {
      list.outdated = !list.isEmpty
      return list.start()
    },
    /** Goes on with the next page, if there is one; with the same again if it failed. */
    async next() {
      const { state, pages, total, outdated, renewed } = list
      // The first page would come in the place of all others: where they can be used, they stay.
      if (state === 'failed' && (pages.length < 2 || outdated)) return load(asked)
      if (state === 'failed' && renewed >= 0) return load(renewed + 1)
      if (state !== 'ready' && state !== 'failed') return
      if (!onlyFirst && total !== undefined && pages.length * size < total) await load(pages.length + 1)
    },
    /** Shows what has become of a row elsewhere. */
    change(isMeant: (row: Row) => boolean, values: Partial<Row>) {
      const changed = (row: Row) => (isMeant(row) ? { ...row, ...values } : row)
      list.pages = list.pages.map((rows) => (rows.some(isMeant) ? rows.map(changed) : rows))
    },
    /** The agent goes elsewhere with a row. It is renewed once they `comeBack`. */
    leaveWith(...row: NonNullable<typeof left>) {
      left = row
    },
    /** Also asks once more for rows that didn't come. */
    async comeBack() {
      const renewed = left && list.renew(...left)
      left = undefined
      if (list.state === 'failed') await list.next()
      await renewed
    },
    /**
     * Shows a row and those around it as they are now, in their place. Until they come nothing can be done with them,
     * unless they may stay: the agent has only looked.
     */
    async renew(isMeant: (row: Row) => boolean, mayStay?: boolean) {
      const position = list.pages.findIndex((rows) => rows.some(isMeant))
      if (position < 0 || list.outdated || (mayStay && list.state !== 'ready')) return
      // Only one page can be asked for anew.
      if (list.renewed >= 0 && list.renewed !== position) return list.reload()
      isRenewed = isMeant
      if (!mayStay) list.renewed = position
      await load(position + 1, mayStay)
    },
    /** Asks once more for what didn't come. */
    async retry() {
      if (list.state === 'failed') await load(asked)
    },
    /** Empties the list until the next start; what is still on its way is dropped. */
    clear() {
      latest++
      Object.assign(list, { pages: [], state: 'unasked', outdated: false })
    },
  })

  /** Nobody waits for what is asked for quietly, nor is told that it hasn't come. */
  async function load(page: number, quietly = false) {
    const request = ++latest
    asked = page
    if (!quietly) list.state = 'loading'
    const call = ask({ ...filter, page, size }).then(
      (result) => (request === latest ? result : undefined),
      (failure) => {
        if (request === latest && list.state === 'loading') throw failure
      },
    )
    const answered = succeeded(call, undefined, quietly ? () => {} : undefined).then((reply) => {
      if (!reply) return
      const { data } = reply
      const total = data ? totalOf(data) : undefined
      // Where a service counts none there are none, whatever it lists. What is no list fails here, and can be asked again.
      const rows = data && total !== 0 ? rowsOf(data).filter((row) => row !== undefined) : []
      // Where rows have come or gone, those of the later pages stand elsewhere now. Some services count pages only.
      const later = total === list.total && rows.some(isRenewed) ? list.pages.slice(page) : []
      const pages = [...list.pages.slice(0, page - 1), rows, ...later]
      Object.assign(list, { pages, total, state: 'ready', outdated: false, renewed: -1 })
    })
    try {
      await Promise.race([answered, pause(patience)])
    } finally {
      // A late reply is welcome still, unless something else has been asked by then.
      if (request === latest && list.state === 'loading') list.state = 'failed'
    }
  }

  return list
}
