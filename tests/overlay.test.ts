import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { navigateBack, navigateTo, switchTab, topPage } from '@/navigator'
import type { Page } from '@/page'

const covered = { oneloads: true, onePage: false }
const free = { oneloads: false, onePage: true }
const loading = { oneloads: true, onePage: true }

function open(route: string): Page {
  navigateTo(route)
  topPage.value!.begin()
  return topPage.value!
}

beforeEach(() => {
  vi.useFakeTimers()
  switchTab('/pages/product/index')
})
afterEach(() => vi.useRealTimers())

test('a page is white until half a second after its first wait, later waits let it show through', () => {
  const page = open('/pages/product/detail')
  page.isLoading(true)
  page.isLoading(false)
  vi.advanceTimersByTime(499)
  expect(page.overlay).toEqual(covered)
  vi.advanceTimersByTime(1)
  expect(page.overlay).toEqual(free)
  page.isLoading(true)
  expect(page.overlay).toEqual(loading)
})

test('a pending hide uncovers the page although a second wait has begun', () => {
  const page = open('/pages/product/detail')
  page.isLoading(false)
  vi.advanceTimersByTime(300)
  page.isLoading(true)
  vi.advanceTimersByTime(200)
  expect(page.overlay).toEqual(free)
})

test('a page left before its first hide took effect covers itself with white again', () => {
  const first = open('/pages/product/detail')
  first.isLoading(false)
  open('/pages/product/detail')
  vi.advanceTimersByTime(1000)
  expect(first.overlay).toEqual({ oneloads: false, onePage: false })
  navigateBack()
  first.isLoading(true)
  expect(first.overlay).toEqual(covered)
})

test('coming back to a page whose wait still runs uncovers it', () => {
  const page = open('/pages/product/detail')
  page.isLoading(true)
  navigateTo('/pages/product/detail')
  page.isLoading(true)
  navigateBack()
  expect(page.overlay.oneloads).toBe(false)
})

test('a page that was hidden before its code had come is not left covered', () => {
  navigateTo('/pages/product/detail')
  const page = topPage.value!
  page.hide()
  page.begin()
  page.isLoading(true)
  page.isLoading(false)
  page.show()
  vi.advanceTimersByTime(500)
  expect(page.overlay.oneloads).toBe(false)
})

test('a page stays covered from the first of its works to the last', async () => {
  const page = open('/pages/product/detail')
  const wait = (milliseconds: number) => page.during(new Promise((resolve) => setTimeout(resolve, milliseconds)))
  wait(100)
  wait(900)
  await vi.advanceTimersByTimeAsync(1000)
  wait(600)
  await vi.advanceTimersByTimeAsync(599)
  expect(page.overlay.oneloads).toBe(true)
  await vi.advanceTimersByTimeAsync(501)
  expect(page.overlay.oneloads).toBe(false)
})
