import { beforeEach, expect, test } from 'vitest'
import { todayText } from '@/domain/date'
import { communicationFacts } from '@/domain/plans/communication'
import { navigateTo, topPage } from '@/navigator'
import { useWorkPlan } from '@/pages/mine/workPlan'
import { useCompletion } from '@/pages/mine/workPlanDetail'
import type { Demo } from '../demo'
import { runPage, settled, signIn, startApp } from './app'

const today = todayText()
let demo: Demo
/** The customers for whom there is something today. */
let names: string[]
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  const [first, second] = demo.customers
  const contact = { id: '1', agentCode: demo.agents[0].agentCode, communicateType: '1' }
  demo.contacts = [
    { ...contact, customerId: first.id, communicateTime: `${today} 09:00` },
    { ...contact, customerId: second.id, communicateTime: `${today} 14:00`, communicateEndTime: `${today} 15:00` },
    { ...contact, customerId: second.id, communicateTime: '2001-02-03 14:00' },
  ]
  names = [first.customerName, second.customerName]
})

async function open() {
  navigateTo('/pages/mine/workPlan')
  const plan = runPage(useWorkPlan)
  await settled()
  return { ...plan, customers: () => plan.entries.rows.map(({ customerName }) => customerName) }
}

test('the list follows the tapped day, and comes back to today with a month that has something for it', async () => {
  const { marked, day, customers, showDay, showMonth } = await open()
  expect(customers()).toEqual(names)
  expect([...marked.value]).toEqual([today])

  await showDay('2001-02-03')
  expect(customers()).toEqual([names[1]])
  await showMonth('2001-02')
  expect([day.value, customers(), ...marked.value]).toEqual(['2001-02-03', [names[1]], '2001-02-03'])
  await showMonth(today.slice(0, 7))
  expect([day.value, customers()]).toEqual([today, names])
})

test('a day that is tapped while the month is on its way stays', async () => {
  const { day, showDay, showMonth } = await open()
  await showDay('2001-02-03')
  const coming = showMonth(today.slice(0, 7))
  showDay('2001-02-04')
  await coming
  await settled()
  expect(day.value).toBe('2001-02-04')
})

test('marks that failed come back when the list below does', async () => {
  demo.answer('/queryCommunicate', 'refused', 2)
  const { marked, entries } = await open()
  expect([entries.state, marked.value.size]).toEqual(['failed', 0])
  await entries.retry()
  await settled()
  expect(marked.value).toContain(today)
})

test('the details open for today, whatever day was tapped, and count what was made and shared', async () => {
  const { showDay } = await open()
  await showDay('2001-02-03')
  const [agent] = demo.agents
  const share = { id: '1', agentCode: agent.agentCode, trendType: '6', flagId: 'a1' }
  demo.shares.push({ ...share, time: `${today} 08:00:00` }, { ...share, time: '2001-02-03 08:00:00' })
  demo.proposals[0].createTime = `${today} 09:00:00`

  topPage.value!.onBarButton.run(0, 'text')
  const { completions } = runPage(useCompletion)
  await settled()
  expect(Object.fromEntries(completions.rows.map((row) => [row.func_name, row.count_num]))).toMatchObject({
    prospectus: 1,
    trends: 1,
    record: 1,
  })
})

test('the types of a communication stand in the order of their table', () => {
  const read = (communicateType?: string) => communicationFacts({ communicateType })[2].value
  expect(['3,1', '6', '', undefined].map(read)).toEqual(['保险资讯、风险评估', '理赔服务', '', ''])
})
