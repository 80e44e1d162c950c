import { createApp } from 'vue'
import { beforeEach, expect, test } from 'vitest'
import { followFaults } from '@/frame/faults'
import { navigateTo, topPage } from '@/navigator'
import { prompts, showWaiting } from '@/prompts'
import { startApp } from './app'

const app = createApp({})
followFaults(app)

beforeEach(() => {
  startApp()
  navigateTo('/pages/product/detail')
  topPage.value!.cover()
  showWaiting('提交中')
})
const state = () => [prompts.toast, prompts.waiting, topPage.value!.overlay.shown]
const fault = new TypeError("Cannot read properties of null (reading 'list')")
const report = (error?: unknown) => dispatchEvent(new ErrorEvent('error', { error }))
const reject = (reason: unknown) => dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason }))

test.each([
  ['is thrown', () => report(fault)],
  ['ends a work', () => reject(fault)],
])('what nobody caught gives the page back and is told when it %s', (_, happen) => {
  happen()
  expect(state()).toEqual(['系统异常，请联系管理员。', '', false])
})

test.each([
  ['a notice of the browser', () => report()],
  ['a request that was given up', () => reject(new DOMException('', 'AbortError'))],
])('%s is none of it', (_, happen) => {
  happen()
  expect(state()).toEqual(['', '提交中', true])
})
