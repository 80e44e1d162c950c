import { computed, ref, watch } from 'vue'
import { useNewMark } from '@/components/customers/useNewMark'
import { removeRecord } from '@/components/records/removeRecord'
import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import { textOf } from '@/domain/customers/member'
import type { Vehicle } from '@/domain/customers/vehicle'
import { newestSeen } from '@/handover'
import { formBody, http, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { customerService } from '@/services'

/** What the page offers to the form above it. */
export interface VehicleBook {
  reload(): void
}

/** The cars of a customer, and those whose cover has to be renewed. */
export function useVehicles(page: Page) {
  const { id: customerId = '' } = page.query
  const tab = ref(0)
  const address = customerServer + '/vehicle/queryAllVehicle'
  const vehicles = usePagedList(() => http.post<Envelope<Vehicle[]>>(address, { customerId }, formBody), {
    rows: (vehicles) => vehicles,
  })
  const expiring = computed(() => vehicles.rows.filter(({ expireDate }) => expireDate))
  const titleOf = (vehicle: Vehicle) => textOf(vehicle.plateNo) || `车辆${vehicles.rows.indexOf(vehicle) + 1}`
  const { marked, look } = useNewMark(newestSeen.renewal)

  async function reload() {
    await vehicles.start()
    look(expiring.value[0])
  }

  const edit = (vehicle?: Vehicle) =>
    navigateTo(
      `/pages/threeP/customer/carinfoAdd?customerId=${customerId}` + (vehicle ? `&vehicleId=${vehicle.id}` : ''),
    )

  const remove = (vehicle: Vehicle) =>
    removeRecord(page, {
      question: `是否删除第${vehicles.rows.indexOf(vehicle) + 1}个车辆？`,
      send: () => customerService(page).get('/vehicle/deleteVehicle', { vehicleId: vehicle.id }),
      reload,
    })

  watch(tab, () => {
    if (tab.value === 1) marked.value = false
  })
  // Seen twice, a new first car would lose its mark: that is for who comes back to the page.
  page.offer({ reload: vehicles.reload } satisfies VehicleBook)
  page.onShow(reload)

  return { tab, vehicles, titleOf, expiring, marked, edit, remove }
}
