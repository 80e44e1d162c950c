import type { Region } from '@/domain/regions'
import { wanted } from '@/http'

/** The places that a `PlaceRow` offers, asked for until they have come. Without any, the agent is told why. */
export function placesFrom(ask: () => Promise<{ data?: Region[] } | undefined>) {
  let places: Region[] | undefined
  return async () => {
    if (places) return places
    const reply = await ask()
    places = wanted(reply, reply?.data)
    return places ?? []
  }
}
