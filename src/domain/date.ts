import type { Code } from './codes'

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

/** The phone's calendar date at a time in milliseconds, as "yyyy-mm-dd"; "" without one. */
export const dayAt = (time: Code) => (String(time ?? '') ? formatTime(new Date(Number(time)), 'yyyy-MM-dd') : '')

/** The day of a date and time, as it stands there; "" without one. */
export const withoutTime = (time: Code) => String(time ?? '').split(' ')[0]

/** The day as the app writes it: "2024/3/5 10:00" is "2024-03-05". */
export const plainDay = (time: Code) =>
  withoutTime(time)
    .replaceAll('/', '-')
    .replace(/\b\d\b/g, '0$&')

/** The midnight with which the day "yyyy-mm-dd" begins on the phone. */
export function dateOf(day: string) {
  const [year, month, date] = day.split('-').map(Number)
  return new Date(year, month - 1, date)
}
