import { computed, ref, shallowRef, watch } from 'vue'
import { useNewMark } from '@/components/customers/useNewMark'
import type { Vehicle } from '@/domain/customers/vehicle'
import { newestSeen } from '@/handover'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { customerService } from '@/services'

/** The cars of a customer, and those whose cover has to be renewed. */
export function useVehicles(page: Page) {
  const { id: customerId = '' } = page.query
  const tab = ref(0)
  const vehicles = shallowRef<Vehicle[]>()
  const failed = ref(false)
  const expiring = computed(() => vehicles.value?.filter(({ expireDate }) => expireDate) ?? [])
  const { marked, look } = useNewMark(newestSeen.renewal)

  async function queryAllVehicle() {
    const reply = await customerService(page).form<Vehicle[] | null>('/vehicle/queryAllVehicle', { customerId })
    failed.value = !reply && !vehicles.value
    if (!reply) return
    vehicles.value = reply.data ?? []
    look(expiring.value[0])
  }

  const edit = (vehicle?: Vehicle) =>
    navigateTo(
      `/pages/threeP/customer/carinfoAdd?customerId=${customerId}` + (vehicle ? `&vehicleId=${vehicle.id}` : ''),
    )

  async function deleteList({ id }: Vehicle, position: number) {
    if (!(await page.ask({ text: `是否删除第${position + 1}个车辆？` }))) return
    if (await customerService(page).get('/vehicle/deleteVehicle', { vehicleId: id })) await queryAllVehicle()
  }

  watch(tab, () => {
    if (tab.value === 1) marked.value = false
  })
  page.onShow(queryAllVehicle)

  return { tab, vehicles, expiring, failed, marked, queryAllVehicle, edit, deleteList }
}
