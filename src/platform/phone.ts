import type { Code } from '@/domain/codes'
import { requestPermissions } from './permissions'

/** Opens the dialler with the number; the agent starts the call there. */
export async function dial(phone: Code) {
  if ((await requestPermissions('CALL_PHONE')) !== 1) return
  const number = String(phone ?? '').replace(/[^\d+\-*#,]/g, '')
  if (number) location.assign('tel:' + number.replaceAll('#', '%23'))
}
