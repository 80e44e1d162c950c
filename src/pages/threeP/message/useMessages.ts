import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { Message } from '@/domain/messages'
import { formBody, http } from '@/http'

interface Filter {
  /** Empty: all kinds. */
  messageType: string
}

/** The agent's messages, the newest first. */
export const useMessages = () =>
  usePagedList<Message, Filter>((request) =>
    http.get(customerServer + '/MarketMessageCenter/queryAll', { ...request }, formBody),
  )
