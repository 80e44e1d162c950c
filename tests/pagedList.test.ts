import { beforeEach, expect, test, vi } from 'vitest'
import { usePagedList } from '@/components/usePagedList'
import { RequestFailure, type Envelope } from '@/http'
import { notices } from '@/notices'

type Ask = Parameters<typeof usePagedList<number, { kind?: string }>>[0]

/** Requests wait until the test answers them. */
let requests: { asked: object; answer: (reply: Partial<Envelope>) => Promise<void>; fail: () => Promise<void> }[]
const ask = vi.fn<Ask>((asked) => {
  const settled = () => new Promise<void>((resolve) => setTimeout(resolve))
  return new Promise((resolve, reject) => {
    requests.push({
      asked,
      answer: (reply) => (resolve({ data: { code: 200, data: null, ...reply }, state: 200, errMsg: '' }), settled()),
      fail: () => (reject(new RequestFailure('没有网络')), settled()),
    })
  })
})
const page = (list: number[], total = 3) => ({ data: { list, total } })

beforeEach(() => {
  requests = []
  notices.notice = ''
})

test('pages are appended until all rows are there', async () => {
  const { rows, start, next } = usePagedList(ask, { size: 2 })
  start({ kind: 'a' })
  next()
  await requests[0].answer(page([1, 2]))
  next()
  await requests[1].answer(page([3]))
  expect(requests.map(({ asked }) => asked)).toEqual([
    { kind: 'a', page: 1, size: 2 },
    { kind: 'a', page: 2, size: 2 },
  ])
  expect(rows.value).toEqual([1, 2, 3])
  next()
  expect(requests).toHaveLength(2)
  expect(notices.notice).toBe('暂无更多数据')
})

test('a page that failed is asked again, not skipped', async () => {
  const { rows, start, next } = usePagedList(ask, { size: 2 })
  start()
  await requests[0].answer(page([1, 2]))
  next()
  await requests[1].fail()
  expect(notices.notice).toBe('没有网络')
  next()
  expect(requests[2].asked).toMatchObject({ page: 2 })
  await requests[2].answer({ code: 300, message: '稍后再试' })
  expect(rows.value).toEqual([1, 2])
})

test('a new filter wins over whatever is still on its way, also after its own first page failed', async () => {
  const { rows, start, next, clear } = usePagedList(ask, { size: 2 })
  start({ kind: 'a' })
  start({ kind: 'b' })
  await requests[1].answer(page([7, 8]))
  await requests[0].answer(page([1, 2]))
  expect(rows.value).toEqual([7, 8])

  start({ kind: 'c' })
  await requests[2].fail()
  next()
  expect(requests[3].asked).toMatchObject({ kind: 'c', page: 1 })
  clear()
  await requests[3].fail()
  next()
  expect([rows.value, notices.notice]).toEqual([[], '没有网络'])
  expect(requests).toHaveLength(4)
})
