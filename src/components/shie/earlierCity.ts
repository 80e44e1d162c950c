import { carServer } from '@/config'
import { sameCode } from '@/domain/codes'
import type { QuotedCity } from '@/handover'
import { http, type Envelope } from '@/http'
import { session } from '@/session'

/** Where the agent quoted last, as the platform remembers it. Nothing comes late for another agent. */
export async function earlierCity() {
  const { token } = session
  const asked = http.get<Envelope<QuotedCity>>(carServer + '/shie/api/getLastCityInfo')
  const reply = await asked.catch(() => undefined)
  return session.token === token && sameCode(reply?.data?.code, 200) ? reply?.data.data : undefined
}
