import { sameCode, type Code } from '../codes'

/* What a status means depends on who asks. */

const oneOf =
  (...codes: number[]) =>
  (status: Code) =>
    codes.some((code) => sameCode(code, status))

/** A new quote has a price. */
export const isQuoted = oneOf(2, 24, 40)

/** Nothing comes of an earlier quote any more: it failed, or was withdrawn. */
export const isOver = oneOf(9, 3, 20, 49, -1, -2, -3)

/** Underwriting is under way, or the customer has to pay. */
const isWaiting = oneOf(22, 23)

const isDeclined = oneOf(30)

/** How a status is coloured. */
export type Tone = 'good' | 'waiting' | 'failed'

export function toneOf(status: Code): Tone {
  if (isOver(status) || isDeclined(status)) return 'failed'
  return isWaiting(status) ? 'waiting' : 'good'
}
