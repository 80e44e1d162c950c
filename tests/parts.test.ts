import { expect, test, vi } from 'vitest'
import { fetchPart, withParts } from '@/frame/parts'

test('a page that has been fetched before is drawn within the turn that opens it', async () => {
  const view = { name: 'view' }
  const refresh = { name: 'refresh' }
  const loadView = vi.fn(async () => ({ default: view }))
  const loadRefresh = vi.fn(async () => ({ default: refresh }))
  const draw = vi.fn()

  await fetchPart(loadView)
  const opened = withParts([loadView, loadRefresh], draw)
  expect(draw).not.toHaveBeenCalled()
  await opened
  withParts([loadView, loadRefresh], draw)
  expect(draw.mock.calls).toEqual(Array(2).fill([view, refresh]))
  expect([loadView, loadRefresh].map(({ mock }) => mock.calls.length)).toEqual([1, 1])
})

test('a page that could not be fetched is fetched when it is opened again', async () => {
  const view = { name: 'view' }
  const load = vi.fn(async () => ({ default: view })).mockRejectedValueOnce(new Error('offline'))
  const draw = vi.fn()

  await expect(withParts([load], draw)).rejects.toThrow('offline')
  expect(draw).not.toHaveBeenCalled()
  await withParts([load], draw)
  expect(draw).toHaveBeenCalledWith(view)
})
