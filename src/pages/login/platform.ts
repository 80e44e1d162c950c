import { autoSarverIP } from '@/config'
import { carToken } from '@/handover'
import { $http, formBody } from '@/http'
import { session } from '@/session'

/** Registers the agent with the car platform. Nobody waits for it: without it the earlier token stays. */
export async function syncUser(agentCode: string) {
  const { token } = session
  const registering = $http.post<unknown>(autoSarverIP + '/shie/user/syncUser', { agentCode }, formBody)
  const result = await registering.catch(() => undefined)
  // Another agent may have signed in meanwhile.
  if (result?.state !== 200 || session.token !== token) return
  carToken.write(typeof result.data === 'string' ? result.data : JSON.stringify(result.data))
}
