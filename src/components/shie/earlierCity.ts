import { autoSarverIP } from '@/config'
import { sameCode } from '@/domain/codes'
import { $http } from '@/http'

/** Where the agent quoted last, as the platform remembers it. */
export async function earlierCity() {
  const reply = await $http.get(autoSarverIP + '/shie/api/getLastCityInfo').catch(() => undefined)
  return sameCode(reply?.data?.code, 200) ? reply?.data.data : undefined
}
