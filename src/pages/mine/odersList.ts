import { reactive } from 'vue'
import { productServer } from '@/config'
import { sameCode } from '@/domain/codes'
import { formBody, http } from '@/http'
import type { Page } from '@/page'
import { problemItemTiles, orderTiles, type Entry, type Tile } from './odersList/tiles'

const hubs: Record<string, Tile[]> = {
  '/pages/mine/odersListNew': problemItemTiles,
  '/pages/mine/odersList': orderTiles,
}

/** The ways into the insurers' lists, each with how much waits behind it. */
export function useTileHub(page: Page) {
  const tiles = hubs[page.route]
  const counts = reactive(new Map<Entry, number>())

  /** Without an answer the last count stays. */
  async function refresh(entry: Entry) {
    if (!entry.count) return
    const { path, form, read } = entry.count
    const address = productServer + path
    const call = form ? http.post(address, form, formBody) : http.get(address)
    const reply = (await call.catch(() => undefined))?.data
    if (sameCode(reply?.code, 200)) counts.set(entry, read(reply!.data))
  }

  page.onShow(() => tiles.flatMap(({ entries }) => entries).forEach(refresh))

  return { tiles, counts }
}
