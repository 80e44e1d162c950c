import { toast } from '@/prompts'

/** The address at which an accepted application is paid. Where there is none, the agent is told why. */
export function payAddress(address: string | undefined, reason?: string) {
  if (!address) toast(reason || '没有收到支付地址，请到全部投保单列表支付')
  return address
}
