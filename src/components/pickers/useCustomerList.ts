import { ref } from 'vue'
import { usePagedList } from '@/components/usePagedList'
import { productServer } from '@/config'
import type { Client } from '@/domain/client'
import { readCode } from '@/domain/typed'
import { formBody, http } from '@/http'

/** The agent's saved customers whose id number holds the text; without a text all of them. */
export function useCustomerList() {
  const text = ref('')
  const customers = usePagedList<Client, { clientCard: string }, Client[]>(
    ({ clientCard }) => http.post(productServer + '/api/clientInfo/likeCarIdByClient', { clientCard }, formBody),
    { rows: (customers) => customers },
  )

  function search() {
    customers.clear()
    return customers.start({ clientCard: readCode(text.value) })
  }

  search()
  return { text, customers, search }
}
