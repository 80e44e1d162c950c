import { ref } from 'vue'
import { usePagedList } from '@/components/usePagedList'
import { productServer } from '@/config'
import type { Client } from '@/domain/client'
import { namedCodes } from '@/domain/codes'
import { http } from '@/http'
import type { Page } from '@/page'

/** The clients whose names begin with the same letter. */
interface Group {
  firstLetter: string
  apiInsuredClientInfos: Client[] | null
}

interface Filter {
  clientName: string
  clientStatus: string
}

export const statuses = namedCodes('2 全部客户 | 0 近期生日 | 1 已出单')

/** What the page offers to the form above it. */
export interface ClientList {
  search(): void
}

/** The agent's clients by the first letters of their names. */
export function useClientBook(page: Page) {
  const name = ref('')
  const status = ref(statuses[0].code)
  const groups = usePagedList<Group, Filter, Group[]>(
    ({ clientName, clientStatus }) =>
      http.post(productServer + '/api/clientInfo/selectClientName', { clientName, clientStatus }),
    { rows: (groups) => groups },
  )

  const search = () => groups.start({ clientName: name.value, clientStatus: status.value })

  function choose(position: number) {
    status.value = statuses[position].code
    return search()
  }

  function showAll() {
    name.value = ''
    return choose(0)
  }

  search()
  page.offer({ search } satisfies ClientList)
  // Who comes back finds the same clients: they stay until others have come.
  page.onShow(() => groups.start())
  return { name, status, groups, search, choose, showAll }
}
