import { carServer, networkTimeout } from '@/config'
import { sameCode } from '@/domain/codes'
import { carSettings, carToken } from '@/handover'
import { formBody, http } from '@/http'
import { toast } from '@/prompts'
import { session } from '@/session'
import { storage } from '@/storage'

/** The lists that car quoting reads later; `none` is kept when the service has nothing. */
const settings = [
  { key: carSettings.insurers.key, path: '/shie/api/insuranceSetting', missing: '未配置车险投保相关配置', none: '[]' },
  { key: carSettings.covers.key, path: '/shie/api/getRiskKindSetting', missing: '未配置车险险种' },
  { key: carSettings.dictionary.key, path: '/shie/api/commonDicList', missing: '未找到字典项' },
]

/** Loads the car platform's settings side by side. Whatever gets no reply, or a fault, stays as it was, in silence. */
export const loadPlatform = () => Promise.allSettled([loadPageUrl(), ...settings.map(loadSetting)])

/** Asks once more for the lists that never came. Nothing, when all are there. */
export function loadMissing() {
  const missing = settings.filter(({ key }) => !storage.get(key))
  return missing.length ? Promise.allSettled(missing.map(loadSetting)) : undefined
}

async function loadPageUrl() {
  const result = await http.get<unknown>(carServer + '/shie/h5/getPageUrl', {}, { mayBeEmpty: true })
  if (result?.state !== 200) return
  const { data } = result
  if (data && typeof data === 'string') carSettings.address.write(data)
  else toast('没有维护H5页面，请联系管理员')
}

async function loadSetting({ key, path, missing, none }: (typeof settings)[number]) {
  const result = await http.get(carServer + path, {}, { timeout: networkTimeout.signIn })
  const { code, data } = result?.data ?? {}
  // After a fault of the service nobody knows what is configured.
  if (result?.state !== 200 || sameCode(code, 500)) return
  if (sameCode(code, 200) && Array.isArray(data) && data.length) return storage.write(key, data)
  toast(missing)
  if (none) storage.set(key, none)
}

/** Registers the agent with the car platform. Nobody waits for it: without it the earlier token stays. */
export async function syncUser(agentCode: string) {
  const { token } = session
  const registering = http.post<unknown>(carServer + '/shie/user/syncUser', { agentCode }, formBody)
  const result = await registering.catch(() => undefined)
  // Another agent may have signed in meanwhile.
  if (result?.state !== 200 || session.token !== token) return
  const { data = '' } = result
  carToken.write(typeof data === 'string' ? data : JSON.stringify(data))
}
