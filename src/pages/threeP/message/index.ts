import { shallowReactive, watch } from 'vue'
import { noteShown } from '@/domain/messages'
import { seenMessages } from '@/handover'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { kinds } from './kinds'
import { useMessages } from './useMessages'

/** All messages, and the way to those of one kind. */
export function useMessageCentre(page: Page) {
  const messages = useMessages()
  /** The kinds with a message that the agent hadn't seen; it lasts until they open the kind. */
  const dotted = shallowReactive(new Set<string>())

  function open(kind: string) {
    dotted.delete(kind)
    navigateTo('/pages/threeP/message/list?msgType=' + kind)
  }

  // Further pages leave the first one as it is.
  watch(
    () => messages.pages[0],
    (newest) => {
      if (!newest?.length) return
      seenMessages.newest.write(String(newest[0].id))
      const codes = kinds.map(({ code }) => code)
      const { seen, fresh } = noteShown(newest, codes, seenMessages.ofKinds.read())
      if (!fresh.length) return
      seenMessages.ofKinds.write(seen)
      fresh.forEach((kind) => dotted.add(kind))
    },
    { flush: 'sync' },
  )

  page.onLoad(() => {
    messages.start({ messageType: '' })
  })
  return { messages, dotted, open }
}
