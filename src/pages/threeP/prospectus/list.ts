import { usePagedList } from '@/components/usePagedList'
import { openProposal } from '@/components/proposals/openProposal'
import { removeRecord } from '@/components/records/removeRecord'
import { productServer } from '@/config'
import type { StoredBook } from '@/domain/proposals/history'
import { oneAtATime } from '@/domain/timing'
import { formBody, http, wanted } from '@/http'
import { isOnTop } from '@/navigator'
import type { Page } from '@/page'
import { productService } from '@/services'

const service = '/api/insuranceProspectus'

/** The agent's proposal books of one type: "1" for one insured, "2" for a family, "3" to compare schemes. */
export function useHistory(page: Page) {
  const type = page.route.endsWith('listC') ? '3' : page.query.type || '2'
  const books = usePagedList<StoredBook>((request) =>
    http.post(productServer + service + '/getHistoryPlans', { ...request, type }, formBody),
  )
  const once = oneAtATime()
  const ask = (path: string, id: string) => productService(page).form<object>(service + path, { id })

  /** Shows a book as the customer sees it. */
  const open = (id: string) =>
    once(async () => {
      const reply = await ask('/getInsuredShare', id)
      const record = wanted(reply, reply?.data)
      if (record && isOnTop(page)) openProposal(record)
    })()

  const remove = ({ id, prospectusName }: StoredBook) =>
    removeRecord(page, {
      question: '是否删除当前计划书？',
      about: prospectusName,
      send: () => ask('/deletePlans', id),
      reload: () => books.startWithout((book) => book.id === id),
    })

  page.onLoad(() => {
    books.start()
  })

  return { type, books, open, remove }
}
