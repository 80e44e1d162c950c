import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { notices, openQuestion } from '@/notices'
import { useFamily } from '@/pages/threeP/customer/homeMember'
import { useMemberForm } from '@/pages/threeP/customer/homeMemberAdd'
import type { Demo } from '../demo'
import { familyOf, type Customer } from '../demo/customers'
import { runPage, signIn, startApp } from './app'

let demo: Demo
let father: Customer
const detail = { selectOne: vi.fn() }
const customers = { queryList: vi.fn() }

beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  father = demo.customers.find(({ customerName }) => customerName === '陈志强')!
  vi.useFakeTimers()
  vi.clearAllMocks()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** Long enough for every reply and every notice. */
const settled = () => vi.advanceTimersByTimeAsync(5000)
const requests = (path: string) => vi.mocked(fetch).mock.calls.filter(([address]) => String(address).includes(path))
const names = () => familyOf(demo, demo.agents[0], father).map(({ customerName }) => customerName)

async function answerWith(yes: boolean) {
  await vi.waitFor(() => expect(openQuestion.value).toBeDefined())
  const { question, resolve } = openQuestion.value!
  notices.questions.shift()
  resolve(yes)
  await settled()
  return question.text
}

/** On the road from the customers tab. */
async function openFamily() {
  navigateTo('/pages/threeP/customer/listInfo')
  topPage.value!.offer(detail)
  navigateTo(`/pages/threeP/customer/homeMember?id=${father.id}&familyId=${father.familyId}`)
  const family = runPage(useFamily)
  await settled()
  return family
}
