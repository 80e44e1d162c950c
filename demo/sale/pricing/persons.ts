import { dayAt, getAge } from '../../../src/domain/date.ts'

export interface Person {
  birthday: string
  minBirthday: string
  maxBirthday: string
  age: number
  insurable: boolean
}

/** A person by birthday and insurable ages, such as "出生满28天-60周岁", "18-60周岁" or "18周岁以上". */
export function personOf(ages: string, today: string, birthday?: string): Person {
  const [, from, days, to = '100'] = /(\d+)(天)?\D*(\d+)?/.exec(ages)!
  const youngest = days ? 0 : Number(from)
  const oldest = Number(to)
  const maxBirthday = days ? before(today, 0, Number(from)) : before(today, youngest)
  const minBirthday = before(today, oldest + 1, -1)

  const usualAge = youngest <= 30 && 30 <= oldest ? 30 : Math.round((youngest + oldest) / 2)
  birthday ||= `${Number(today.slice(0, 4)) - usualAge}-01-01`
  const insurable = minBirthday <= birthday && birthday <= maxBirthday
  return { birthday, minBirthday, maxBirthday, age: getAge(birthday, today), insurable }
}

function before(today: string, years: number, days = 0) {
  const [year, month, day] = today.split('-').map(Number)
  return dayAt(new Date(year - years, month - 1, day - days).getTime())
}
