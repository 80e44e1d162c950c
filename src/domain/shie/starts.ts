import { addDays, dayAt } from '../date'

/** When a cover begins: tomorrow, or at once, which is at the next full hour, and from half past on one hour later. */
export function startText(atOnce: boolean, now = new Date()) {
  const today = dayAt(now.getTime())
  if (!atOnce) return addDays(today, 1)
  const hour = now.getHours() + (now.getMinutes() > 30 ? 2 : 1)
  return `${addDays(today, Math.floor(hour / 24))} ${hour % 24}:00:00`
}

/** A start as it stands now: hours and days may have passed since it was chosen, and a day begins at midnight. */
export const startNow = (begin: string, atOnce = false) =>
  atOnce || begin < startText(false) ? startText(atOnce) : begin
