import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { createApp, h, nextTick, type App } from 'vue'
import PagedList from '@/components/PagedList.vue'
import { usePagedList } from '@/components/usePagedList'
import { RequestFailure, type Envelope, type Result } from '@/http'
import { prompts } from '@/prompts'
import { createPage, pageKey } from '@/page'
import { pages } from '@/pages'

type Ask = (request: { kind?: string }) => Promise<Result<Envelope<never>>>

/** Requests wait until the test answers them. */
let requests: { asked: object; answer: (reply: Partial<Envelope>) => Promise<void>; fail: () => Promise<void> }[]
const ask = vi.fn<Ask>((asked) => {
  const settled = () => new Promise<void>((resolve) => setTimeout(resolve))
  return new Promise((resolve, reject) => {
    requests.push({
      asked,
      answer: (reply) => (resolve({ data: { code: 200, ...reply } as never, state: 200, errMsg: '' }), settled()),
      fail: () => (reject(new RequestFailure('没有网络')), settled()),
    })
  })
})
const page = (list: number[], total = 3) => ({ data: { list, total } })

beforeEach(() => {
  requests = []
  prompts.toast = ''
})

test('pages are appended until all rows are there', async () => {
  const list = usePagedList(ask, { size: 2 })
  list.start({ kind: 'a' })
  list.next()
  await requests[0].answer(page([1, 2]))
  list.next()
  expect(list.isComplete).toBe(false)
  await requests[1].answer(page([3]))
  expect(requests.map(({ asked }) => asked)).toEqual([
    { kind: 'a', page: 1, size: 2 },
    { kind: 'a', page: 2, size: 2 },
  ])
  expect(list.rows).toEqual([1, 2, 3])
  expect(list.isComplete).toBe(true)
  list.next()
  expect(requests).toHaveLength(2)
})

test('what a service lists past the number of rows that it counts is none', async () => {
  const list = usePagedList(ask, { size: 2 })
  list.start()
  await requests[0].answer(page([1], 0))
  expect([list.rows, list.isComplete]).toEqual([[], true])

  list.start()
  await requests[1].answer(page([1, 2], 3))
  list.next()
  await requests[2].answer(page([3], 3))
  // The third row is deleted. Asked for the second page, the service gives its last one.
  list.renew((row) => row === 3)
  await requests[3].answer(page([1, 2], 2))
  expect([list.rows, list.isComplete]).toEqual([[1, 2], true])
})

test('a page that failed is asked again, not skipped', async () => {
  const list = usePagedList(ask, { size: 2 })
  list.start()
  await requests[0].answer(page([1, 2]))
  list.next()
  await requests[1].fail()
  expect([list.state, prompts.toast]).toEqual(['failed', '没有网络'])
  list.next()
  expect(requests[2].asked).toMatchObject({ page: 2 })
  await requests[2].answer({ code: 300, message: '稍后再试' })
  expect([list.rows, list.state]).toEqual([[1, 2], 'failed'])
})

test('a service that gives all rows at once is asked for them once', async () => {
  const list = usePagedList(ask, { size: 2, rows: (numbers: number[]) => numbers })
  list.start()
  await requests[0].answer({ data: [1, 2, 3] })
  list.next()
  expect([list.rows, requests.length, prompts.toast]).toEqual([[1, 2, 3], 1, ''])
  list.start()
  await requests[1].answer({ data: undefined })
  expect([list.rows, list.state]).toEqual([[], 'ready'])
})

test('what comes in place of rows is a failure, after which the agent can ask again', async () => {
  const list = usePagedList(ask, { rows: (numbers: number[]) => numbers })
  const started = expect(list.start()).rejects.toThrow(TypeError)
  await requests[0].answer({ data: 'none' })
  await started
  expect([list.rows, list.state]).toEqual([[], 'failed'])
  list.retry()
  await requests[1].answer({ data: [1, undefined, 2] })
  expect([list.rows, list.state]).toEqual([[1, 2], 'ready'])
})

test('a new filter wins over whatever is still on its way, also after its own first page failed', async () => {
  const list = usePagedList(ask, { size: 2 })
  list.start({ kind: 'a' })
  list.start({ kind: 'b' })
  await requests[1].answer(page([7, 8]))
  await requests[0].answer(page([1, 2]))
  expect(list.rows).toEqual([7, 8])

  list.start({ kind: 'c' })
  await requests[2].fail()
  list.next()
  expect(requests[3].asked).toMatchObject({ kind: 'c', page: 1 })
  list.clear()
  await requests[3].fail()
  list.next()
  expect([list.rows, prompts.toast]).toEqual([[], '没有网络'])
  expect(requests).toHaveLength(4)
})

test('a row is renewed in its place; the pages behind it stay while no row has come or gone', async () => {
  const list = usePagedList(ask, { size: 2 })
  list.start()
  await requests[0].answer(page([1, 2], 5))
  list.next()
  await requests[1].answer(page([3, 4], 5))
  list.renew((row) => row === 2 || row === 20)
  expect([list.blocked, requests[2].asked]).toEqual([[0], { page: 1, size: 2 }])
  await requests[2].answer(page([1, 20], 5))
  expect([list.rows, list.blocked]).toEqual([[1, 20, 3, 4], []])
  list.next()
  expect(requests[3].asked).toMatchObject({ page: 3 })
  await requests[3].answer(page([5], 5))

  list.renew((row) => row === 3)
  await requests[4].answer(page([4, 5], 4))
  expect(list.rows).toEqual([1, 20, 4, 5])

  list.renew((row) => row === 4 || row === 40)
  await requests[5].fail()
  expect([list.state, list.blocked, list.outdated]).toEqual(['failed', [1], false])
  list.retry()
  expect(requests[6].asked).toMatchObject({ page: 2 })
  await requests[6].answer(page([40, 5], 4))
  expect([list.rows, list.blocked]).toEqual([[1, 20, 40, 5], []])
})

test('no row is skipped behind one that has gone, also where the service counts pages only', async () => {
  const list = usePagedList(ask, { size: 2 })
  list.start()
  await requests[0].answer(page([1, 2], 6))
  list.next()
  await requests[1].answer(page([3, 4], 6))
  list.renew((row) => row === 1)
  await requests[2].answer(page([2, 3], 6))
  list.next()
  await requests[3].answer(page([4, 5], 6))
  expect(list.rows).toEqual([2, 3, 4, 5])
})

test('a row is renewed also where the next page has failed, and once more while it is asked for', async () => {
  const list = usePagedList(ask, { size: 2 })
  list.start()
  await requests[0].answer(page([1, 2]))
  list.next()
  await requests[1].fail()
  list.renew((row) => row === 2)
  list.renew((row) => row === 2)
  await requests[2].answer(page([1, 2]))
  expect(list.outdated).toBe(false)
  await requests[3].answer(page([1, 20]))
  expect([list.rows, list.state]).toEqual([[1, 20], 'ready'])
  list.next()
  expect(requests[4].asked).toMatchObject({ page: 2 })
})

test('the end of a list that was pulled down in vain leads on to the next page, and its button to the first one', async () => {
  const list = usePagedList(ask, { size: 1 })
  list.start()
  await requests[0].answer(page([1]))
  list.next()
  await requests[1].answer(page([2]))
  list.start()
  list.start()
  await requests[3].fail()
  list.next()
  await requests[4].answer(page([3]))
  expect([list.rows, list.state]).toEqual([[1, 2, 3], 'ready'])

  list.start()
  await requests[5].fail()
  list.next()
  expect([list.state, requests.length]).toEqual(['failed', 6])
  list.retry()
  await requests[6].answer(page([10]))
  expect(list.rows).toEqual([10])

  // Also where a row that was looked at didn't come either.
  list.next()
  await requests[7].answer(page([2]))
  list.renew((row) => row === 2, true)
  await requests[8].fail()
  list.start()
  await requests[9].fail()
  list.retry()
  expect([list.state, requests[10].asked]).toEqual(['loading', { page: 1, size: 1 }])
})

test('only rows that could not be renewed stay out of use for who pulls the list down in vain', async () => {
  const list = usePagedList(ask, { size: 1 })
  list.start()
  await requests[0].answer(page([1]))
  list.next()
  await requests[1].answer(page([2]))
  list.renew((row) => row === 2)
  await requests[2].fail()
  list.start()
  await requests[3].fail()
  expect([list.rows, list.blocked, list.outdated]).toEqual([[1, 2], [1], false])
  list.next()
  expect(requests[4].asked).toMatchObject({ page: 2 })
  await requests[4].answer(page([20]))
  expect([list.rows, list.blocked]).toEqual([[1, 20], []])

  // With another filter all of them are.
  list.renew((row) => row === 20)
  await requests[5].fail()
  list.start({})
  expect([list.blocked, list.outdated]).toEqual([[], true])
})

test('no page is asked for again while it is on its way, and once for all its rows', async () => {
  const list = usePagedList(ask, { size: 1 })
  list.start()
  await requests[0].answer(page([1], 2))
  list.next()
  list.renew((row) => row === 1, true)
  expect(requests).toHaveLength(2)
  await requests[1].answer(page([2], 2))
  list.next()
  expect(requests).toHaveLength(3)
  list.renew((row) => row === 1)
  await requests[3].answer(page([1], 2))
  expect(requests).toHaveLength(4)
})

test('without a reply the agent may ask again after ten seconds, and a late reply still counts', async () => {
  vi.useFakeTimers()
  const list = usePagedList(ask)
  const started = list.start()
  await vi.advanceTimersByTimeAsync(10_000)
  await started
  expect(list.state).toBe('failed')
  requests[0].answer(page([1]))
  await vi.advanceTimersByTimeAsync(0)
  expect([list.rows, list.state]).toEqual([[1], 'ready'])
})

test('a row that may stay can be used until it is renewed, which loses none of the pages behind it, however late', async () => {
  const list = usePagedList(ask, { size: 1 })
  list.start()
  await requests[0].answer(page([1], 2))
  list.next()
  await requests[1].answer(page([2], 2))
  vi.useFakeTimers()
  list.renew((row) => row === 1 || row === 10, true)
  expect(list.blocked).toEqual([])
  await vi.advanceTimersByTimeAsync(10_000)
  expect(list.state).toBe('ready')
  vi.useRealTimers()
  await requests[2].answer(page([10], 2))
  expect(list.rows).toEqual([10, 2])
  list.renew((row) => row === 2, true)
  await requests[3].answer({ code: 300, message: '稍后再试' })
  expect([list.rows, list.state, prompts.toast]).toEqual([[10, 2], 'ready', ''])
})

describe('on screen', () => {
  let app: App
  afterEach(() => app.unmount())

  function show() {
    const list = usePagedList<number, { kind?: string }>(ask, { size: 2 })
    const shown = createPage('/a', pages['/pages/login/login'], {})
    const screen = document.createElement('div')
    const add = vi.fn()
    const draw = vi.fn(({ row }: { row: number }) => [h('p', { key: row }, row)])
    app = createApp({
      render: () => h(PagedList<number>, { list, empty: '没有', offer: { text: '添加', run: add } }, { default: draw }),
    })
    app.provide(pageKey, shown).mount(screen)
    const rows = () => [...screen.querySelectorAll('.rows p')].map(({ textContent }) => Number(textContent))
    return { list, shown, screen, rows, draw, add }
  }

  test('a further page leaves the rows above it undrawn, and pulling down begins anew', async () => {
    const { list, shown, rows, draw } = show()
    list.start()
    await requests[0].answer(page([1, 2]))
    shown.onReachBottom.run()
    await requests[1].answer(page([3]))
    expect(rows()).toEqual([1, 2, 3])
    expect(draw).toHaveBeenCalledTimes(3)
    shown.onPullDownRefresh.run()
    await requests[2].answer(page([4]))
    expect(rows()).toEqual([4])
  })

  test('there is more after the last row, but not after rows that are about to go', async () => {
    const { list, screen } = show()
    list.start()
    await requests[0].answer(page([1, 2]))
    expect(screen.textContent).toContain('上滑加载更多')
    list.outdate()
    await nextTick()
    expect(screen.textContent).not.toContain('上滑加载更多')
  })

  test('a list that failed is loaded again by its button and when the agent comes back', async () => {
    const { list, shown, screen, rows } = show()
    list.start()
    await requests[0].fail()
    screen.querySelector('button')!.click()
    await requests[1].fail()
    shown.onShow.run()
    await requests[2].answer(page([1, 2]))
    expect(rows()).toEqual([1, 2])
    shown.onShow.run()
    expect(requests).toHaveLength(3)

    // Also where it was pulled down.
    shown.onPullDownRefresh.run()
    await requests[3].fail()
    shown.onShow.run()
    await requests[4].answer(page([1, 2]))
    expect(list.state).toBe('ready')

    // Also for who comes back from a row that they have only looked at.
    list.next()
    await requests[5].fail()
    list.leaveWith((row) => row === 1, true)
    shown.onShow.run()
    await requests[6].answer(page([3]))
    expect(rows()).toEqual([1, 2, 3])
  })

  test('rows of the filter before can no longer be tapped, and an empty list offers what can be done', async () => {
    const { list, screen, add } = show()
    list.start({ kind: 'a' })
    await requests[0].answer(page([1, 2]))
    list.start({ kind: 'b' })
    await nextTick()
    expect(screen.querySelector('[inert] p')).toBeTruthy()
    await requests[1].answer(page([], 0))
    expect(screen.textContent).toContain('没有')
    screen.querySelector('button')!.click()
    // What adds a record may edit the one that it is given: the tap isn't one.
    expect(add.mock.calls).toEqual([[]])
  })
})
