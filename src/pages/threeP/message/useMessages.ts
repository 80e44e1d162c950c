import { usePagedList } from '@/components/usePagedList'
import { customerSarverIP } from '@/config'
import type { Message } from '@/domain/messages'
import { $http, formBody } from '@/http'

interface Filter {
  /** Empty: all kinds. */
  messageType: string
}

/** The agent's messages, the newest first. */
export const useMessages = () =>
  usePagedList<Message, Filter>((request) =>
    $http.get(customerSarverIP + '/MarketMessageCenter/queryAll', { ...request }, formBody),
  )
