import { textLine } from '@/components/rows/line'
import { useListFilter, type FilterFields } from '@/components/useListFilter'
import { usePagedList } from '@/components/usePagedList'
import { carServer } from '@/config'
import type { QuotedCar } from '@/domain/directCars/quoted'
import { formBody, http } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { toast } from '@/prompts'
import { carService } from '@/services'

export const fields: FilterFields = {
  texts: [textLine('车牌号', 'licenseNo', { capitals: true })],
  period: '报价',
}

/** The cars that the agent has had quoted. */
export function useQuoteHistory(page: Page) {
  const narrowing = useListFilter(fields, reload)
  const { asked, takeFilter, showFilter } = narrowing

  const quotes = usePagedList<QuotedCar>(
    (paging) => http.post(carServer + '/query/selectCustomerList', { ...paging, ...asked.value }, formBody),
    { size: 12, end: '暂无新数据' },
  )

  function reload() {
    takeFilter()
    return quotes.reload()
  }

  const open = ({ quoteId }: QuotedCar) =>
    navigateTo(`/pages/mine/mineAccurateQuotation?customerList=1&quoteId=${quoteId}`)

  async function remove({ quoteId, licenseNo, ownerName }: QuotedCar) {
    const about = [licenseNo, ownerName].filter(Boolean).join('\n')
    const isMeant = await page.ask({ text: '是否删除当前报价记录', about })
    if (!isMeant) return toast('已取消')
    if (await carService(page).get('/query/deleteOneQuote', { quoteId })) toast('删除成功', { success: true })
    // Also when no reply came: it may be gone all the same.
    await quotes.startWithout((quote) => quote.quoteId === quoteId)
  }

  page.onReady(() => void reload())
  page.onBarButton(() => void (showFilter.value = true))
  return { ...narrowing, quotes, open, remove }
}
