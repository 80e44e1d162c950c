import { sameCode } from '../codes'
import { addDays, formatTime, todayText, withoutTime } from '../date'
import { found } from './codes'
import type { Covers, DirectQuote } from './quote'

/* When the covers begin: texts "yyyy-mm-dd HH:mm", which compare as such. One that isn't wanted has none. */

type Starts = Pick<Covers, 'startTimeMtpl' | 'startTimeMotor'>

const parts = [
  { field: 'startTimeMtpl', name: '交强险' },
  { field: 'startTimeMotor', name: '商业险' },
] as const

/** That many days later, at the full hour; "" where the day can't be read. */
function startAfter(day: string, days: number, hour = '00') {
  const date = addDays(withoutTime(day), days)
  return date && `${date} ${hour}:00`
}

export const tomorrow = () => startAfter(todayText(), 1)

const hasBegun = (start: string) => start <= formatTime(new Date(), 'yyyy-MM-dd HH:mm')

/** What would have begun already begins tomorrow: last year's cover may have lapsed. */
const unlessBegun = (start: string) => (hasBegun(start) ? tomorrow() : start)

/** At which hour a cover ends. One that lasts until midnight says so by the day's last minute, or by 24:00. */
function hourOf(end: string) {
  const clock = end.split(' ')[1]
  return clock && !/^(23:59|24)/.test(clock) ? clock.split(':')[0].padStart(2, '0') : undefined
}

/** Where covers begin that nobody has chosen yet: behind last year's, the compulsory one at the hour at which that ends. */
export function firstStarts({ businessStatus, carRiskInfos }: DirectQuote, atMidnight = false) {
  const { endTimeMtpl = '', endTimeMotor = '' } = sameCode(businessStatus, found.policy) ? carRiskInfos : {}
  return {
    startTimeMtpl: unlessBegun(startAfter(endTimeMtpl, 1, atMidnight ? undefined : hourOf(endTimeMtpl))),
    startTimeMotor: unlessBegun(startAfter(endTimeMotor, 1)),
  }
}

const withoutSeconds = (time = '') => time.slice(0, 16)

/** As it was told before, or tomorrow where that has gone by. Today's stays: it may have been chosen to begin at once. */
export function storedStart(time?: string) {
  const start = withoutSeconds(time)
  return start <= startAfter(todayText(), 0) ? tomorrow() : start
}

/**
 * For a page that may lie open overnight. On another day, covers that would have begun meanwhile begin tomorrow: this moves
 * them on, and gives what the agent is told of it.
 */
export function overnight() {
  let day = todayText()
  return (covers: Starts) => {
    if (day === todayText()) return
    day = todayText()
    const passed = parts.filter(({ field }) => covers[field] && hasBegun(covers[field]))
    for (const { field } of passed) covers[field] = tomorrow()
    if (passed.length) return `${passed.map(({ name }) => name).join('和')}的起保时间已过，现改为${tomorrow()}`
  }
}

/** Today counts for the compulsory cover from midnight on, for the commercial ones from a minute later. */
const isPast = (field: keyof Starts, start: string, today = todayText(), motorFrom = `${today} 00:00`) =>
  start !== '' && start <= (field === 'startTimeMotor' ? motorFrom : today)

/** What is wrong with the starts of the covers that are wanted. */
export function startFault(covers: Starts, today = todayText(), motorFrom?: string) {
  const last = startAfter(today, 91)
  const wrong = parts.findLast(({ field }) => {
    const { [field]: start = '' } = covers
    return isPast(field, start, today, motorFrom) || start > last
  })
  if (wrong) return `请正确选择${wrong.name}的起保时间（起保时间在1-90天之内）`
}

/** What keeps an offer from being taken up: it holds for its starts only. */
export const offerFault = (covers: Covers) =>
  parts.some(({ field }) => isPast(field, withoutSeconds(covers[field]))) && '起保时间已过，请重新报价'
