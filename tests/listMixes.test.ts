import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { usePagedList } from '@/components/usePagedList'
import { RequestFailure, type Envelope, type Result } from '@/http'
import { chance } from './random'

interface Row {
  id: number
  version: number
}
const size = 2

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const seeds = Array.from({ length: 100 }, (_, place) => place + 1)

test.each(seeds)(
  'no changed row can be used before it has come anew, and each is there once in the end: %i',
  async (seed) => {
    const { random, oneOf } = chance(seed)
    let isRough = true
    const pass = () => vi.advanceTimersByTimeAsync(oneOf([0, 300, 3000, 12_000]))
    const travel = () => new Promise((resolve) => setTimeout(resolve, isRough ? oneOf([0, 100, 2000, 15_000]) : 0))

    let stored = Array.from({ length: 3 + random(8) }, (_, id): Row => ({ id, version: 0 }))
    const countsPages = random(2)
    async function ask({ page }: { page: number }) {
      await travel()
      const list = stored.slice((page - 1) * size, page * size)
      const total = countsPages ? Math.ceil(stored.length / size) * size : stored.length
      await travel()
      if (isRough && !random(4)) throw new RequestFailure('没有网络')
      return { data: { code: 200, data: { list, total } }, state: 200, errMsg: '' } as unknown as Result<
        Envelope<never>
      >
    }
    const list = usePagedList<Row>(ask, { size })

    const usable = () => (list.outdated ? [] : list.pages.filter((_, place) => !list.blocked.includes(place)).flat())
    /** They had only been looked at when they changed. */
    const seen = new Set<number>()
    const isCurrent = (row: Row) => stored.includes(row) || seen.has(row.id)

    function change({ id }: Row, mayGo = true) {
      const others = stored.filter((row) => row.id !== id)
      const isGone = others.length === stored.length || (mayGo && !random(3))
      stored = isGone ? others : stored.map((row) => (row.id === id ? { id, version: row.version + 1 } : row))
    }
    /** None waits for the list. */
    const acts = {
      scroll: () => void list.next(),
      retry: () => void list.retry(),
      pullDown: () => void list.start(),
      change(row: Row) {
        change(row)
        void list.renew(({ id }) => id === row.id)
      },
      remove(row: Row) {
        stored = stored.filter(({ id }) => id !== row.id)
        void list.startWithout(({ id }) => id === row.id)
      },
      async changeElsewhere(row: Row) {
        list.leaveWith(({ id }) => id === row.id)
        await pass()
        change(row)
        void list.comeBack()
      },
      async look(row: Row) {
        list.leaveWith(({ id }) => id === row.id, true)
        await pass()
        if (!random(3)) {
          seen.add(row.id)
          change(row, false)
        }
        void list.comeBack()
      },
    }

    void list.start()
    for (let act = 0; act < 25; act++) {
      const rows = usable()
      const [name, run] = oneOf(Object.entries(acts))
      if (rows.length || !run.length) await run(oneOf(rows))
      await pass()
      expect([name, ...usable().filter((row) => !isCurrent(row))]).toEqual([name])
    }
    isRough = false
    for (let turn = 0; turn < 12; turn++) {
      for (const goOn of [list.retry, list.comeBack, list.next]) void goOn()
      await vi.advanceTimersByTimeAsync(10_000)
    }
    expect([list.rows, usable(), list.state]).toEqual([stored, stored, 'ready'])
  },
)
