import { shallowRef } from 'vue'
import { carServer } from '@/config'
import { carInsurers, nameOfCode, sameCode, type Code } from '@/domain/codes'
import type { Channel } from '@/domain/directCars/quote'
import { http, type Envelope } from '@/http'

/** The insurers to whom cars are offered directly, as the service listed them last. */
export const listedInsurers = shallowRef<Channel[]>([])

let asked: Promise<void> | undefined

/** What an insurer is called. The first whose name isn't known has the list asked for: the name follows then. */
export function insurerName(code: Code) {
  const listed = listedInsurers.value.find(({ channelCode }) => sameCode(channelCode, code))
  const name = nameOfCode(carInsurers, code) || (listed?.channelName ?? '')
  if (!name && code) asked ??= ask().catch(() => void (asked = undefined))
  return name
}

async function ask() {
  const reply = await http.get<Envelope<Channel[]>>(carServer + '/channelCity/queryChannel')
  if (!sameCode(reply?.data.code, 200) || !reply?.data.data) throw new Error('no list of insurers')
  listedInsurers.value = reply.data.data
}
