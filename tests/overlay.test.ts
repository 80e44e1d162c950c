import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import Prompts from '@/frame/Prompts.vue'
import { navigateBack, navigateTo, switchTab, topPage } from '@/navigator'
import type { Page } from '@/page'
import { hideWaiting, showWaiting } from '@/prompts'

const free = { shown: false, seeThrough: true }

function open(route: string): Page {
  navigateTo(route)
  topPage.value!.begin()
  return topPage.value!
}
const wait = (page: Page, milliseconds: number) =>
  page.during(new Promise((resolve) => setTimeout(resolve, milliseconds)))

beforeEach(() => {
  vi.useFakeTimers()
  switchTab('/pages/product/index')
})

test('a page is white until its first wait is over, and shows at once what came; later waits let it show through', async () => {
  const page = open('/pages/product/detail')
  wait(page, 100)
  expect(page.overlay).toEqual({ shown: true, seeThrough: false })
  await vi.advanceTimersByTimeAsync(100)
  expect(page.overlay).toEqual(free)
  wait(page, 100)
  expect(page.overlay).toEqual({ shown: true, seeThrough: true })
})

test('a page that opens without a wait shows through all of them', () => {
  const page = open('/pages/product/detail')
  page.ready()
  expect(page.overlay).toEqual(free)
  wait(page, 100)
  expect(page.overlay).toEqual({ shown: true, seeThrough: true })
})

test('who comes back to a page finds it uncovered, and what it waited for covers it no more', async () => {
  const page = open('/pages/product/detail')
  page.ready()
  wait(page, 900)
  navigateTo('/pages/product/detail')
  navigateBack()
  expect(page.overlay).toEqual(free)
  wait(page, 100)
  await vi.advanceTimersByTimeAsync(100)
  expect(page.overlay).toEqual(free)
})

test('a page on which nothing is to be seen stays covered for who has looked into another app', async () => {
  const page = open('/pages/product/detail')
  const lookElsewhere = () => (page.hide(), page.show())
  wait(page, 100)
  lookElsewhere()
  expect(page.overlay).toEqual({ shown: true, seeThrough: false })
  await vi.advanceTimersByTimeAsync(100)
  expect(page.overlay).toEqual(free)
  // As when it is loaded again after a failure.
  page.drawn.value = document.createElement('div')
  wait(page, 100)
  lookElsewhere()
  expect(page.overlay).toEqual({ shown: true, seeThrough: true })
})

test('a page that was hidden before its code had come is not left covered', async () => {
  navigateTo('/pages/product/detail')
  const page = topPage.value!
  page.hide()
  page.begin()
  wait(page, 100)
  page.show()
  await vi.advanceTimersByTimeAsync(100)
  expect(page.overlay.shown).toBe(false)
})

test('a page stays covered from the first of its works to the last', async () => {
  const page = open('/pages/product/detail')
  wait(page, 100)
  wait(page, 900)
  await vi.advanceTimersByTimeAsync(899)
  expect(page.overlay.shown).toBe(true)
  await vi.advanceTimersByTimeAsync(1)
  expect(page.overlay.shown).toBe(false)
})

test('a waiting notice that is soon over still takes the second of two taps: a list may have moved up below it', async () => {
  const view = document.createElement('div')
  const app = createApp(Prompts)
  app.mount(view)
  const takesTaps = async () => {
    await nextTick()
    return view.querySelector('.shield') !== null
  }
  await vi.advanceTimersByTimeAsync(1000)
  dispatchEvent(new Event('pointerdown'))
  showWaiting('撤回中')
  await nextTick()
  await vi.advanceTimersByTimeAsync(50)
  hideWaiting()
  expect(await takesTaps()).toBe(true)
  await vi.advanceTimersByTimeAsync(350)
  expect(await takesTaps()).toBe(false)
  app.unmount()
})
