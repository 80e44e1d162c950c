import { computed, reactive, watch } from 'vue'
import type { NamedCode } from '@/domain/codes'
import { todayText } from '@/domain/date'
import { insurersOf, periods } from '@/domain/shie/orderFilter'
import { orderStates } from '@/domain/shie/quotes'
import { carSettings } from '@/handover'
import type { Chosen } from './orderList'

const lastMonth = 1

/** Several codes of a list, in the order of the taps; none of them means all. */
function useChoice(title: string, list: NamedCode[]) {
  const codes = reactive<string[]>([])
  const options = computed(() => [
    { text: '全部', chosen: !codes.length },
    ...list.map(({ code, name }) => ({ text: name, chosen: codes.includes(code) })),
  ])
  function pick(position: number) {
    if (!position) return void codes.splice(0)
    const { code } = list[position - 1]
    if (codes.includes(code)) codes.splice(codes.indexOf(code), 1)
    else codes.push(code)
  }
  return reactive({ title, codes, options, pick })
}

/** Which orders the agent looks for. The period lasts from one opening to the next, the rest doesn't. */
export function useOrderFilter(isShown: () => boolean, apply: (chosen: Chosen) => void) {
  const states = useChoice('报价状态', orderStates)
  const companies = useChoice('保险公司', insurersOf(carSettings.insurers.read() ?? []))
  const period = reactive({ position: lastMonth, startDateTime: '', endDateTime: '' })

  watch(isShown, () => {
    states.codes.splice(0)
    companies.codes.splice(0)
  })

  function pickPeriod(position: number) {
    const endDateTime = todayText()
    Object.assign(period, { position, startDateTime: periods[position].begin(endDateTime), endDateTime })
  }

  function send(status: string[], companyCode: string[]) {
    const { startDateTime, endDateTime } = period
    apply({ status: status.join(), companyCode: companyCode.join(), startDateTime, endDateTime })
  }

  function confirm() {
    pickPeriod(period.position)
    send(states.codes, companies.codes)
  }

  /** The days stay as they were picked last. */
  function cancel() {
    period.position = lastMonth
    send([], [])
  }

  return { choices: [states, companies], period, pickPeriod, confirm, cancel }
}
