import { beforeEach, expect, test, vi } from 'vitest'
import { todayText } from '@/domain/date'
import { buttonsFor } from '@/domain/orders/buttons'
import { pause } from '@/domain/timing'
import { buttonsOf } from '@/insurers/orders'
import { navigateTo, pressBack, switchTab, topPage } from '@/navigator'
import { useSecondDebit } from '@/pages/mine/goZF'
import { useAllOrders } from '@/pages/mine/myOrdersNew'
import { usePayByCard } from '@/pages/product/payByCard'
import { minePage } from '@/routes'
import type { Demo } from '../demo'
import { isPaid, type Application } from '../demo/sale/application/saved'
import { hurry, runPage, settled, signIn, startApp } from './app'
import { chance } from './random'
import { submittedTo } from './submitted'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

const insurers = ['8021', '8001', '8004', '8005', '8043', '8091', '804703', '8018']
const debits = /payPolicy|payInsured|payAgain|payMoney|onlinePayment|AXpayBank|submitBank/

let demo: Demo
let orders: Application[]
let random: (below: number) => number
/** What the agent reads on the page of a payment: of which order, and how much. */
let read: () => { id: string; sum: unknown }
/** How often premiums were taken, by order; and what was asked for with another sum on the page. */
let taken: Record<string, number>
let unread: string[]
/** Replies are lost, refused and late. */
let isRough: boolean

beforeEach(async () => {
  hurry()
  demo = startApp()
  await signIn(demo)
  orders = insurers.map((insurer, place) => {
    const order = submittedTo(demo, insurer, { startDate: '2030-01-01', services: '电话回访:3' })
    Object.assign(order.priced, { computeResult: `${place + 1}00.50` })
    return Object.assign(order, { state: 'signed', debit: { allowed: insurer === '804703' } })
  })
  demo.applications = orders
  taken = {}
  unread = []

  vi.mocked(fetch).mockImplementation(async (address, init) => {
    const request = new Request(address, init)
    if (!debits.test(request.url)) return demo.fetch(request)
    const { id, sum } = read()
    const order = orders.find((order) => order.id === id)!
    if (Number(sum) !== Number(order.priced.computeResult)) unread.push(request.url)
    const fate = isRough ? random(4) : 3
    if (fate === 0) return Response.json({ code: 400, message: '余额不足' })
    const reply = await demo.fetch(request)
    if (isPaid(order)) taken[id] = (taken[id] ?? 0) + 1
    if (fate === 1) throw new TypeError('Failed to fetch')
    if (fate === 2) await pause(1000)
    return reply
  })
  // Whoever is asked whether to pay once more has looked whether that is paid.
  openDialog.mockImplementation(async ({ text }: { text: string }) =>
    text.includes('已提交过支付') ? !isPaid(orders.find(({ id }) => id === read().id)!) : true,
  )
})

async function openOrders() {
  switchTab(minePage)
  navigateTo('/pages/mine/myOrdersNew')
  const { list } = runPage(useAllOrders)
  await settled()
  return list
}

/** Opens the payment of an order, if the list offers one. Gives what the agent can do there. */
async function openPayment(id: string) {
  const list = await openOrders()
  const order = list.orders.rows.find((order) => order.id === id)!
  const button = buttonsFor(order, buttonsOf(order), todayText()).find(([text]) => /支付|划款/.test(text))
  if (!button) return []
  list.act(order, button)
  await settled()
  const { query } = topPage.value!
  if (query.totalPrem) {
    const { premium, submit } = runPage(useSecondDebit)
    read = () => ({ id, sum: premium.value })
    return [submit]
  }
  const { form, agreed, authorization, pay } = runPage(usePayByCard)
  const { state, code, confirm } = authorization
  read = () => ({ id, sum: form.value?.amount })
  async function authorize() {
    if (!state.shown) return
    if (!code.sent.value) await code.get()
    Object.assign(state, { typed: [...demo.codes.values()].at(-1) ?? '', agreed: true })
    await confirm()
  }
  return [() => (agreed.value = true), authorize, () => form.value && pay()]
}

const seeds = Array.from({ length: 8 }, (_, place) => place + 1)

test.each(seeds)('every premium is taken once, as the agent has read it, and in the end all are: %i', async (seed) => {
  random = chance(seed).random
  isRough = true
  for (let turn = 0; turn < 12; turn++) {
    const acts = await openPayment(orders[random(orders.length)].id)
    const page = topPage.value
    for (let step = 0; step < 8 && acts.length && topPage.value === page; step++) {
      if (random(8)) acts[random(acts.length)]()
      else pressBack()
      if (random(3)) await settled()
    }
  }
  await settled()
  isRough = false
  for (const { id } of orders) {
    const acts = await openPayment(id)
    for (const act of [acts, acts, acts, acts].flat()) {
      act()
      await settled()
    }
  }
  expect([unread, orders.map(({ id }) => taken[id])]).toEqual([[], insurers.map(() => 1)])
})
