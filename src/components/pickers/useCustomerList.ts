import { ref, shallowRef } from 'vue'
import { prodSarverIP } from '@/config'
import type { Client } from '@/domain/client'
import { $http, formBody, succeeded, type Envelope } from '@/http'

/** The agent's saved customers whose id number holds the text; without a text all of them. */
export function useCustomerList() {
  const text = ref('')
  const customers = shallowRef<Client[]>()
  let latest = 0

  /** Without a reply the list stays as it is. */
  async function search() {
    const current = ++latest
    const address = prodSarverIP + '/api/clientInfo/likeCarIdByClient'
    const call = $http.post<Envelope<Client[]>>(address, { clientCard: text.value }, formBody)
    const reply = await succeeded(call.catch((error) => console.error('customers', error)))
    if (reply && current === latest) customers.value = reply.data ?? []
  }

  search()
  return { text, customers, search }
}
