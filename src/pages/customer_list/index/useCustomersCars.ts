import { reactive, ref } from 'vue'
import { usePagedList } from '@/components/usePagedList'
import { carServer } from '@/config'
import { todayText } from '@/domain/date'
import { expiryDays, expiryRanges, type CustomersCar, type ExpiryFilter } from '@/domain/directCars/customers'
import { http } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

/** The cars of the agent's customers, narrowed by when their policies end. */
export function useCustomersCars(page: Page) {
  const today = todayText()
  const filter = reactive<ExpiryFilter>({ range: 0, startDate: today, endDate: today })
  const showFilter = ref(false)
  /** What the shown rows are narrowed by, in words. */
  const narrowed = ref('')

  const cars = usePagedList<CustomersCar, ReturnType<typeof expiryDays>>(
    ({ size: limit, ...request }) =>
      http.post(carServer + '/car/selectCustomerList', { ...request, sortDate: 'update_time', limit }),
    { size: 6, end: '已是最后一页' },
  )

  function search() {
    const days = expiryDays(filter, todayText())
    const { name, days: isKnown } = expiryRanges[filter.range]
    showFilter.value = false
    narrowed.value = filter.range ? (isKnown ? name : `${days.startDate} 至 ${days.endDate} 到期`) : ''
    return cars.start(days)
  }

  function showAll() {
    filter.range = 0
    return search()
  }

  function open(car: CustomersCar) {
    cars.leaveWith(({ licenseNo }) => licenseNo === car.licenseNo, true)
    navigateTo('/pages/customer_list/cl_query_information', { row: JSON.stringify(car) })
  }

  search()
  page.onBarButton(() => void (showFilter.value = true))
  return { cars, filter, showFilter, narrowed, search, showAll, open }
}
