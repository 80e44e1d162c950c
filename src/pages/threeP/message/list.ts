import { nameOfCode } from '@/domain/codes'
import type { Page } from '@/page'
import { kinds } from './kinds'
import { useMessages } from './useMessages'

/** The messages of one kind. */
export function useMessageList(page: Page) {
  const messages = useMessages()

  page.onLoad(({ msgType: messageType = '1' }) => {
    page.bar.title = nameOfCode(kinds, messageType)
    messages.start({ messageType })
  })
  return messages
}
