import { reactive, ref } from 'vue'
import type { Line } from '@/components/rows/line'
import { usePagedList } from '@/components/usePagedList'
import { autoSarverIP } from '@/config'
import type { QuotedCar } from '@/domain/directCars/quoted'
import { $http, formBody } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { toast } from '@/prompts'
import { carService } from '@/services'

const blank = { licenseNo: '', startDate: '', endDate: '' }
type Filter = typeof blank

export const filterLines: Line<Filter>[] = [
  { title: '车牌号', field: 'licenseNo', hint: '请输入车牌号', capitals: true },
  {
    title: '报价开始时间',
    kind: 'day',
    field: 'startDate',
    hint: '开始时间',
    days: ({ endDate }) => ({ latest: endDate || undefined }),
  },
  {
    title: '报价结束时间',
    kind: 'day',
    field: 'endDate',
    hint: '结束时间',
    days: ({ startDate }) => ({ earliest: startDate || undefined }),
  },
]

const noticeTime = 3000

/** The cars that the agent has had quoted. */
export function useQuoteHistory(page: Page) {
  const filter = reactive({ ...blank })
  const showFilter = ref(false)
  /** What the shown rows are narrowed by, in words. */
  const narrowed = ref('')

  const quotes = usePagedList<QuotedCar, Filter>(
    (request) => $http.post(autoSarverIP + '/query/selectCustomerList', { ...request }, formBody),
    { size: 12, end: '暂无新数据' },
  )

  const resetFilter = () => void Object.assign(filter, blank)

  function search() {
    const { licenseNo, startDate, endDate } = filter
    if (startDate && !endDate) return toast('请选择结束时间', { duration: noticeTime })
    if (endDate && !startDate) return toast('请选择开始时间', { duration: noticeTime })
    showFilter.value = false
    narrowed.value = [licenseNo, startDate && `${startDate} 至 ${endDate}`].filter(Boolean).join('、')
    return quotes.start({ ...filter })
  }

  function showAll() {
    resetFilter()
    return search()
  }

  const open = ({ quoteId }: QuotedCar) =>
    navigateTo(`/pages/mine/mineAccurateQuotation?customerList=1&quoteId=${quoteId}`)

  async function remove({ quoteId, licenseNo, ownerName = '' }: QuotedCar) {
    const isMeant = await page.ask({ text: '是否删除当前报价记录', about: `${licenseNo}\n${ownerName}` })
    if (!isMeant) return toast('已取消')
    if (await carService(page).get('/query/deleteOneQuote', { quoteId })) toast('删除成功', { success: true })
    // Also when no reply came: it may be gone all the same.
    await quotes.start()
  }

  page.onReady(() => void search())
  page.onBarButton(() => void (showFilter.value = true))
  return { quotes, filter, showFilter, narrowed, resetFilter, search, showAll, open, remove }
}
