// Named in full, because the demo services import this file as well.
import { dayAt, plainDay } from './date.ts'

/* All dates are texts "yyyy-mm-dd". */

export const todayText = () => dayAt(Date.now())

/** Whether a day lies outside the limits that a service tells, which may be missing. */
export const isOutside = (day: string, earliest?: string, latest?: string) =>
  day < plainDay(earliest) || (Boolean(latest) && day > plainDay(latest))

/** Whole years, today or on another day. Without a birthday -1. */
export function getAge(birthday: string | undefined, today = todayText()): number {
  if (!birthday) return -1
  const years = Number(today.slice(0, 4)) - Number(birthday.slice(0, 4))
  const ahead = birthday.slice(5) > today.slice(5)
  return years && ahead ? years - 1 : years
}

function moved(date: string, years: number, days: number) {
  const [year, month, day] = date.split(/[-/]/).map(Number)
  return new Date(Date.UTC(year + years, month - 1, day + days))
}

/** "" for what is no date. */
const written = (date: Date) => (Number.isNaN(date.getTime()) ? '' : date.toISOString().slice(0, 10))

export const addDays = (date: string, days: number) => written(moved(date, 0, days))

/** From a 29 February to a year without one it is 1 March. */
export const addYears = (date: string, years: number) => written(moved(date, years, 0))

/** The days from one date to the other, in either order, counting both. */
export function daysBetween(a: string, b: string) {
  const milliseconds = Number(moved(a, 0, 0)) - Number(moved(b, 0, 0))
  return Math.abs(milliseconds) / 86_400_000 + 1
}
