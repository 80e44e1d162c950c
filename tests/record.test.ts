import { expect, test } from 'vitest'
import { useRecord } from '@/components/useRecord'
import { navigateTo, topPage } from '@/navigator'
import type { Page } from '@/page'

/** A record whose replies come when the test says so. */
function open() {
  navigateTo('/pages/product/detail')
  const page: Page = topPage.value!
  const replies: ((reply?: string) => void)[] = []
  const record = useRecord(() => page.during(new Promise<string | undefined>((resolve) => replies.push(resolve))))
  async function reply(request: number, text?: string) {
    replies[request](text)
    await new Promise((resolve) => setTimeout(resolve))
    return [record.data.value, record.state.value, page.overlay.shown]
  }
  return { ...record, renew: () => void record.renew(page), reply }
}

test('what was asked last counts, whatever comes late', async () => {
  const { load, renew, reply } = open()
  load()
  load()
  expect(await reply(0, 'old')).toEqual([undefined, 'loading', true])
  expect(await reply(1, 'new')).toEqual(['new', 'ready', false])
  renew()
  renew()
  expect(await reply(3, 'newest')).toEqual(['newest', 'ready', false])
  expect(await reply(2, 'late')).toEqual(['newest', 'ready', false])
})

test('who comes back while it loads waits for what is asked then, not for a reply that was lost', async () => {
  const { load, renew, reply } = open()
  load()
  renew()
  expect(await reply(1, 'there')).toEqual(['there', 'ready', false])
})

test('a reply that nobody foresaw leaves nothing old to go on with', async () => {
  const record = useRecord(async () => JSON.parse('<html>'))
  await expect(record.load()).rejects.toThrow()
  expect(record.state.value).toBe('failed')
})

test('who comes back goes on with what is there, unless they were where it may have changed', async () => {
  const { load, renew, outdate, reply, state } = open()
  load()
  await reply(0, 'offered')
  renew()
  // Gone on before the reply, which tells how it was until then.
  outdate()
  expect(await reply(1, 'offered')).toEqual(['offered', 'loading', false])
  renew()
  expect(await reply(2)).toEqual(['offered', 'failed', false])
  renew()
  expect(state.value).toBe('loading')
  expect(await reply(3, 'paid')).toEqual(['paid', 'ready', false])
  renew()
  expect(await reply(4)).toEqual(['paid', 'ready', false])
})
