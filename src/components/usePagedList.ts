import { shallowReactive } from 'vue'
import { pause } from '@/domain/timing'
import { succeeded, type Envelope, type Result } from '@/http'
import { toast } from '@/prompts'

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

/** Why a page is asked for, the most urgent first: nobody waits for a row that was only looked at. */
const reasons = ['start', 'changed', 'next', 'seen'] as const

interface Errand<Row> {
  why: (typeof reasons)[number]
  /** From 1. */
  page: number
  /** The one that has changed or been seen. */
  row?(row: Row): boolean
}

/** After so many milliseconds without a reply the agent may ask again. */
const patience = 10_000

/**
 * A list that a service gives page by page, or at once; `PagedList.vue` draws it. It asks for one page at a time. What is
 * more urgent than the one on its way takes its place, and that one is asked for again afterwards. The list shows its
 * failures itself, so it takes the bare request:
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
  /** The row with which the agent has gone elsewhere, as `renew` takes it. */
  let left: [isMeant: (row: Row) => boolean, mayStay?: boolean] | undefined

  const list = shallowReactive({
    /** The rows as they came, page by page. */
    pages: [] as Row[][],
    /** What is to be asked for, in this order. The first is on its way, or hasn't come. */
    errands: [] as Errand<Row>[],
    state: 'unasked' as 'unasked' | 'loading' | 'ready' | 'failed',
    /** The rows are those of the filter before, or have changed: nothing can be done with them. */
    outdated: false,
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
    /** The pages, from 0, with whose rows nothing can be done until they have come anew. */
    get blocked() {
      return this.errands.filter(({ why }) => why === 'changed').map(({ page }) => page - 1)
    },
    get hasMore() {
      return !onlyFirst && this.total !== undefined && this.pages.length * size < this.total
    },
    /** There is no further page. */
    get isComplete() {
      return this.state === 'ready' && !onlyFirst && this.total !== undefined && !this.hasMore
    },

    /** Begins anew, with another filter if one is given. The rows stay until others have come. */
    start(newFilter?: Filter) {
      if (newFilter) {
        filter = newFilter
        list.outdate()
      }
      return want({ why: 'start', page: 1 })
    },
    /** Nothing can be done with the rows until the list has begun anew. */
    outdate() {
      Object.assign(list, { outdated: !list.isEmpty, errands: [] })
    },
    /** Begins anew because something has changed. */
    reload() {
      list.outdate()
      return list.start()
    },
    /** Begins anew because a row is gone. Where that fails, only the rows around it can't be used. */
    startWithout(row: (row: Row) => boolean) {
      const position = list.pages.findIndex((rows) => rows.some(row))
      if (position >= 0) list.errands.push({ why: 'changed', page: position + 1, row })
      return list.start()
    },
    /** Goes on with the next page, if there is one, and with what didn't come. */
    async next() {
      if (list.hasMore && !list.outdated) await want({ why: 'next', page: list.pages.length + 1 })
      else if (list.state === 'failed') await work()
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
    /** Also asks once more for what didn't come. */
    async comeBack() {
      const renewed = left && list.renew(...left)
      left = undefined
      await (renewed ?? (list.state !== 'loading' && work()))
    },
    /**
     * Shows a row and those around it as they are now, in their place. Until they come nothing can be done with them,
     * unless they may stay: the agent has only looked.
     */
    renew(row: (row: Row) => boolean, mayStay?: boolean) {
      const position = list.pages.findIndex((rows) => rows.some(row))
      if (position >= 0 && !list.outdated) return want({ why: mayStay ? 'seen' : 'changed', page: position + 1, row })
    },
    /** Asks once more for what didn't come. */
    async retry() {
      if (list.state !== 'failed') return
      // Nobody is told of a row that was only looked at: without another errand, it was the first page that didn't come.
      const isKept = list.errands.some(({ why }) => why !== 'seen')
      await (isKept ? work() : list.start())
    },
    /** Empties the list until the next start; what is still on its way is dropped. */
    clear() {
      latest++
      Object.assign(list, { pages: [], errands: [], state: 'unasked', total: undefined, outdated: false })
    },
  })

  async function want(errand: Errand<Row>) {
    list.errands = [errand, ...list.errands].sort((a, b) => reasons.indexOf(a.why) - reasons.indexOf(b.why))
    // Only a further page waits, or is waited for: all else may have been asked for before the row has changed.
    const waits = list.state === 'loading' && [errand, list.errands[0]].some(({ why }) => why === 'next')
    if (!waits) await work()
  }

  /** Does one errand after the other. */
  async function work(): Promise<void> {
    const [errand] = list.errands
    if (!errand) return
    const request = ++latest
    if (errand.why !== 'seen') list.state = 'loading'
    const isAwaited = () => request === latest && list.state === 'loading'
    const call = ask({ ...filter, page: errand.page, size }).catch((failure) => {
      if (isAwaited()) throw failure
    })
    const refuse = (reason: string) => isAwaited() && toast(reason)
    const answered = succeeded(call, undefined, refuse).then((reply) => {
      if (!reply || request !== latest) return
      take(errand, reply.data)
      return work()
    })
    try {
      await Promise.race([answered, pause(patience)])
    } finally {
      // A late reply is welcome still, unless something else has been asked by then.
      if (isAwaited()) {
        list.state = 'failed'
        // The first page would come in the place of all others: where they can be used they stay, and their end leads on.
        if (list.pages.length > 1 && !list.outdated) list.errands = list.errands.filter(({ why }) => why !== 'start')
      }
    }
  }

  function take({ why, page }: Errand<Row>, data?: Data | null) {
    const total = data ? totalOf(data) : undefined
    // Past their number there are none, whatever the service lists: some give their last page once more. What is no list
    // fails here, and can be asked again.
    const isPast = total !== undefined && total <= (page - 1) * size
    const rows = data && !isPast ? rowsOf(data).filter((row) => row !== undefined) : []
    const isThere = (errand: Errand<Row>) => errand.page !== page || !errand.row || rows.some(errand.row)
    // Where rows have come or gone, those of the later pages stand elsewhere now. Some services count pages only.
    const staysAsIs = why !== 'start' && total === list.total && list.errands.every(isThere)
    Object.assign(list, {
      pages: [...list.pages.slice(0, page - 1), rows, ...(staysAsIs ? list.pages.slice(page) : [])],
      errands: list.errands.filter((other) => (staysAsIs ? other.page !== page : other.page < page)),
      total,
      state: 'ready',
      outdated: list.outdated && why !== 'start',
    })
  }

  return list
}
