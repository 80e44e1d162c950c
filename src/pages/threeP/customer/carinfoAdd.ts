import { reactive } from 'vue'
import { useRecordForm } from '@/components/records/useRecordForm'
import { codeLine, missingAnswer, type Line } from '@/components/rows/line'
import { customerServer } from '@/config'
import { withoutBlanks } from '@/domain/application/values'
import { noOrYes } from '@/domain/codes'
import { textOf } from '@/domain/customers/member'
import {
  isVehicleNumber,
  isVin,
  seatCounts,
  vehicleDays,
  vehicleFault,
  vehicleForm,
  vehicleTypes,
  type Vehicle,
  type VehicleForm,
} from '@/domain/customers/vehicle'
import { http } from '@/http'
import { offeredBelow } from '@/navigator'
import type { Page } from '@/page'
import { customerService } from '@/services'
import type { VehicleBook } from './carinfo'

const wasTransferred = ({ transferIf }: VehicleForm) => transferIf === '1'

const text = { hint: '请输入', required: true }
const day = { kind: 'day', required: true, days: () => ({}) } as const
const lines: Line<VehicleForm>[] = [
  {
    ...text,
    title: '车牌号',
    field: 'plateNo',
    capitals: true,
    isInvalid: ({ plateNo }) => plateNo !== '' && !isVehicleNumber(plateNo),
  },
  {
    ...text,
    title: '车辆识别号',
    field: 'vin',
    capitals: true,
    isInvalid: ({ vin }) => vin !== '' && !isVin(vin),
  },
  { ...text, title: '品牌型号', field: 'modelName' },
  { ...text, title: '发动机号', field: 'engineNo', capitals: true },
  codeLine({ title: '车座', field: 'seatCount', codes: seatCounts, required: true }),
  { ...day, title: '注册日期', field: 'registerDate' },
  codeLine({ title: '车辆类型', field: 'vehicleType', codes: vehicleTypes, required: true }),
  codeLine({ title: '是否过户', field: 'transferIf', codes: noOrYes, required: true }),
  {
    ...day,
    title: '过户日期',
    field: 'transferDate',
    required: wasTransferred,
    isFixed: (vehicle) => !wasTransferred(vehicle),
  },
  { ...day, title: '到期日期', field: 'expireDate' },
]

/** Adds a car to those of a customer, or edits one. */
export function useVehicleForm(page: Page) {
  const { customerId = '', vehicleId } = page.query
  if (vehicleId) page.bar.title = '编辑车辆信息'
  const entry = reactive(vehicleForm())
  /** The car as the service has it. The time behind a day stays as long as the day does. */
  let stored: Partial<Vehicle> = {}

  async function load() {
    const reply = await customerService(page).get<Vehicle | null>('/vehicle/detailVehicle', { vehicleId })
    if (!reply?.data) return false
    stored = reply.data
    Object.assign(entry, vehicleForm(stored))
    return true
  }

  const answers = () => {
    const texts = Object.entries(entry).map(([field, text]) => [field, withoutBlanks(text)])
    return Object.fromEntries(texts) as VehicleForm
  }

  function send() {
    const vehicle = { ...answers(), customerId, ...(vehicleId && { id: vehicleId }) }
    for (const field of vehicleDays) {
      const [day, known] = [vehicle[field], textOf(stored[field])]
      if (day) vehicle[field] = known.startsWith(`${day} `) ? known : `${day} 00:00:00`
    }
    return http.post(`${customerServer}/vehicle/${vehicleId ? 'update' : 'add'}`, vehicle)
  }

  const form = useRecordForm(page, {
    isNew: !vehicleId,
    typed: () => entry,
    load: vehicleId ? load : undefined,
    fault: () => missingAnswer(lines, entry) ?? vehicleFault(answers()),
    send,
    reloads: () => [offeredBelow<VehicleBook>(page, '/pages/threeP/customer/carinfo')?.reload],
  })
  return { lines, entry, ...form }
}
