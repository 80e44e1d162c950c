import { reactive, ref, watch, type Ref } from 'vue'
import { isRight, useRules } from '@/components/shie/rules'
import type { Code } from '@/domain/codes'
import { amountField, newDevice, withTicks, type Device } from '@/domain/shie/devices'
import { carSettings, chargingPosts } from '@/handover'
import type { Page } from '@/page'
import { deviceLines } from './deviceLines'

/**
 * The agent's book of charging posts, opened for a cover of the kind: which of them it insures. What is added and changed
 * stays in the book once the choice is confirmed.
 */
export function useDevices(page: Page, kind: Code, insured: () => Device[], show: Ref<boolean>) {
  const devices = ref<Device[]>([])
  const read = () => void (devices.value = withTicks(chargingPosts.read()?.value ?? [], insured()))
  watch(show, (isOpen) => isOpen && read(), { immediate: true })
  const lines = deviceLines(carSettings.dictionary.read() ?? [], kind)

  /** The post whose form is open, and its place in the book. */
  const form = reactive({ isOpen: false, place: 0, entry: newDevice() })
  const { isChecked, pass } = useRules(page, () => isRight(lines, form.entry))
  function open(place: number, entry: Device) {
    isChecked.value = false
    Object.assign(form, { isOpen: true, place, entry })
  }
  const add = () => open(devices.value.length, newDevice())
  const edit = (place: number) => open(place, { ...devices.value[place] })

  async function save() {
    if (!(await pass())) return
    devices.value[form.place] = form.entry
    form.isOpen = false
  }

  /** Gives the posts to insure. */
  function confirm() {
    const chosen = devices.value.filter(({ checked }) => checked)
    if (chosen.some((device) => !device[amountField(kind)])) return void page.tell('请选择自用充电桩责任保险')
    chargingPosts.write({ value: devices.value })
    show.value = false
    return chosen
  }

  return { devices, lines, form, isChecked, add, edit, save, confirm }
}
