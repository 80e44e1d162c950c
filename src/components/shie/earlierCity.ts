import { autoSarverIP } from '@/config'
import { sameCode } from '@/domain/codes'
import { $http } from '@/http'
import { session } from '@/session'

/** Where the agent quoted last, as the platform remembers it. Nothing comes late for another agent. */
export async function earlierCity() {
  const { token } = session
  const reply = await $http.get(autoSarverIP + '/shie/api/getLastCityInfo').catch(() => undefined)
  return session.token === token && sameCode(reply?.data?.code, 200) ? reply?.data.data : undefined
}
