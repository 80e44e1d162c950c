import { beforeEach, expect, test } from 'vitest'
import { communicateTypeName } from '@/domain/plans/communication'
import { addDays, todayText } from '@/domain/age'
import { navigateTo, topPage } from '@/navigator'
import { useWorkPlan } from '@/pages/mine/workPlan'
import { useCompletion } from '@/pages/mine/workPlanDetail'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
})

const settled = () => new Promise((resolve) => setTimeout(resolve, 30))

async function open() {
  navigateTo('/pages/mine/workPlan')
  const plan = runPage(useWorkPlan)
  await settled()
  return { ...plan, customers: () => plan.entries.rows.map(({ customerName }) => customerName) }
}

test('the list follows the tapped day, and comes back to today with a month that has something for it', async () => {
  const today = todayText()
  const { marked, day, customers, showDay, showMonth } = await open()
  expect(customers()).toEqual(['刘思远', '欧阳静怡'])
  expect(marked.value).toContain(today)

  const tomorrow = addDays(today, 1)
  await showDay(tomorrow)
  expect(customers()).toEqual(['阿依古丽·买买提'])
  await showMonth('2001-02')
  expect([day.value, customers(), marked.value.size]).toEqual([tomorrow, ['阿依古丽·买买提'], 0])
  await showMonth(today.slice(0, 7))
  expect([day.value, customers()]).toEqual([today, ['刘思远', '欧阳静怡']])
})

test('a day that is tapped while the month is on its way stays', async () => {
  const { day, showDay, showMonth } = await open()
  await showDay('2001-02-03')
  const coming = showMonth(todayText().slice(0, 7))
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
  expect(marked.value).toContain(todayText())
})

test('the details open for today, whatever day was tapped, and count what was shared', async () => {
  const { showDay } = await open()
  await showDay('2001-02-03')
  const [agent] = demo.agents
  const share = { id: '1', agentCode: agent.agentCode, trendType: '6', flagId: 'a1' }
  demo.shares.push({ ...share, time: `${todayText()} 08:00:00` }, { ...share, time: '2001-02-03 08:00:00' })

  topPage.value!.onBarButton.run(0, 'text')
  const { completions } = runPage(useCompletion)
  await settled()
  expect(Object.fromEntries(completions.rows.map((row) => [row.func_name, row.count_num]))).toMatchObject({
    trends: 1,
    record: 1,
  })
})

test.each([
  ['3,1', '保险资讯、风险评估'],
  ['6', '理赔服务'],
  ['', ''],
  [null, ''],
])('the types %s read "%s"', (codes, text) => {
  expect(communicateTypeName(codes)).toBe(text)
})
