import { ref, shallowRef } from 'vue'
import { productServer } from '@/config'
import type { Client } from '@/domain/client'
import { readCode } from '@/domain/typed'
import { formBody, http, succeeded, type Envelope } from '@/http'

/** The agent's saved customers whose id number holds the text; without a text all of them. Only the newest search counts. */
export function useCustomerList() {
  const text = ref('')
  const customers = shallowRef<Client[]>([])
  const state = ref<'searching' | 'failed' | 'found'>('searching')
  let latest = 0

  async function search() {
    const current = ++latest
    const isNewest = () => current === latest
    state.value = 'searching'
    const address = productServer + '/api/clientInfo/likeCarIdByClient'
    const call = http.post<Envelope<Client[]>>(address, { clientCard: readCode(text.value) }, formBody)
    const newest = call.then(
      (result) => (isNewest() ? result : undefined),
      (failure) => {
        if (isNewest()) throw failure
      },
    )
    const reply = await succeeded(newest)
    if (!isNewest()) return
    state.value = reply ? 'found' : 'failed'
    customers.value = reply?.data ?? []
  }

  search()
  return { text, customers, state, search }
}
