import { beforeEach, expect, test, vi } from 'vitest'
import { navigateBack, navigateTo } from '@/navigator'
import { useMessageCentre } from '@/pages/threeP/message/index'
import { useMessageList } from '@/pages/threeP/message/list'
import { storage } from '@/storage'
import type { Demo } from '../demo'
import { sendMessage } from '../demo/agency/messages'
import { runPage, signIn, startApp } from './app'

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
})

async function openCentre() {
  navigateTo('/pages/threeP/message/index')
  const centre = runPage(useMessageCentre)
  await vi.waitFor(() => expect(centre.messages.state).toBe('ready'))
  return centre
}

test('a kind has a dot from its first new message until it is opened', async () => {
  const { messages, dotted, open } = await openCentre()
  expect([...dotted]).toEqual(['1', '2', '3', '4', '5'])

  open('2')
  const list = runPage(useMessageList)
  await vi.waitFor(() => expect(list.rows.map(({ messageType }) => messageType)).toEqual(['2']))
  navigateBack()
  await messages.start()
  expect([...dotted]).toEqual(['1', '3', '4', '5'])
  navigateBack()

  sendMessage(demo, '2')
  const again = await openCentre()
  expect([...again.dotted]).toEqual(['2'])
  expect(storage.get('msgtipId')).toBe(demo.messages[0].id)
})

test('further pages and empty ones leave what was seen as it is', async () => {
  for (let sent = 0; sent < 10; sent++) sendMessage(demo, '4')
  const { messages, dotted } = await openCentre()
  const seen = () => [storage.get('msgtipId'), storage.get('msgtipIds'), ...dotted]
  const before = seen()
  await messages.next()
  expect(messages.rows).toHaveLength(15)
  expect(seen()).toEqual(before)
  demo.messages = []
  await messages.start()
  expect([messages.rows, ...seen()]).toEqual([[], ...before])
})
