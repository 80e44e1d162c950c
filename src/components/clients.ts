import { prodSarverIP } from '@/config'
import type { Client } from '@/domain/client'
import { $http, formBody, type Envelope } from '@/http'

/** Asks the client book for one of the agent's clients. */
export const requestClient = (clientId: string) =>
  $http.post<Envelope<Client>>(prodSarverIP + '/api/clientInfo/clientDetail', { clientId }, formBody)
