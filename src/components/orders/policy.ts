import { system } from '@/platform/system'
import { toast } from '@/prompts'
import { openAddress } from '@/sharing'
import { openWeb } from '@/web'
import { isAccepted, type GatewayReply } from './tools'

/** Insurers answer with the address of an electronic policy, or with that and what came of the request. */
export type PolicyReply = string | Partial<GatewayReply> | null | undefined

/** The agent is told why there is none. */
function addressIn(reply: PolicyReply) {
  const { type = 0, message } = typeof reply === 'string' ? { message: reply } : (reply ?? {})
  if (isAccepted({ type }) && message) return message
  toast(message || '电子保单暂未生成，请稍后再试')
}

/** Opens an electronic policy. */
export async function showPolicy(reply: PolicyReply) {
  const address = addressIn(reply)
  if (!address) return
  // Web views on Android show no documents.
  if (system.platform === 'android') await openAddress(address)
  else openWeb(address)
}
