import type { Code } from './codes'

/* A day is a text, "yyyy-mm-dd" in the phone's time. */

/** The phone's calendar date at a time in milliseconds; "" without one. */
export const dayAt = (time: Code) => (String(time ?? '') ? formatTime(new Date(Number(time)), 'yyyy-MM-dd') : '')

export const todayText = () => dayAt(Date.now())

/** The day of a date and time, as it stands there; "" without one. */
export const withoutTime = (time: Code) => String(time ?? '').split(' ')[0]

/** The day as the app writes it: "2024/3/5 10:00" is "2024-03-05". */
export const plainDay = (time: Code) =>
  withoutTime(time)
    .replaceAll('/', '-')
    .replace(/\b\d\b/g, '0$&')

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

/** The midnight with which a day begins on the phone. */
export function dateOf(day: string) {
  const [year, month, date] = day.split('-').map(Number)
  return new Date(year, month - 1, date)
}

/** Fills a pattern such as "yyyy-MM-dd HH:mm"; only the first run of each letter counts. */
export function formatTime(date: Date, pattern: string): string {
  const hours = date.getHours()
  const month = date.getMonth() + 1
  const numbers = {
    M: month,
    d: date.getDate(),
    h: hours % 12 || 12,
    H: hours,
    m: date.getMinutes(),
    s: date.getSeconds(),
    q: Math.ceil(month / 3),
  }

  let text = pattern.replace(/y+/, (run) => String(date.getFullYear()).slice(-run.length))
  for (const [letter, number] of Object.entries(numbers)) {
    text = text.replace(new RegExp(`${letter}+`), (run) => String(number).padStart(run.length > 1 ? 2 : 1, '0'))
  }
  return text
    .replace('S', String(date.getMilliseconds()))
    .replace('a', hours < 12 ? '上午' : '下午')
    .replace('A', hours < 12 ? 'AM' : 'PM')
}
