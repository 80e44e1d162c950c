import { randomInt } from 'node:crypto'
import type { Store } from './store.ts'

/** Sends a code to a phone, or to whatever else the page /demo is to name it by. */
export function newCode(demo: Store, phone: string) {
  const code = String(randomInt(100_000, 1_000_000))
  demo.codes.set(phone, code)
  return code
}

/** Whether it is the code that was sent there. It counts once. */
export function acceptsCode(demo: Store, phone: string, code: string | undefined) {
  const isRight = code !== undefined && demo.codes.get(phone) === code
  if (isRight) demo.codes.delete(phone)
  return isRight
}
