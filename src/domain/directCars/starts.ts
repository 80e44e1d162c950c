import { addDays, todayText } from '../age'
import { sameCode } from '../codes'
import { dateTimeFormate } from '../date'
import { found } from './codes'
import type { DirectQuote } from './quote'

/* When the covers begin: texts "yyyy-mm-dd HH:mm", which compare as such. */

/** That many days later, at the full hour; "" where the day can't be read. */
function startAfter(day: string, days: number, hour = '00') {
  const date = addDays(day.split(' ')[0], days)
  return date && `${date} ${hour}:00`
}

export const tomorrow = () => startAfter(todayText(), 1)

export interface Starts {
  mtpl: string
  motor: string
}

/** At which hour a cover ends. One that lasts until midnight says so by the day's last minute, or by 24:00. */
function hourOf(end = '') {
  const clock = end.split(' ')[1]
  return clock && !/^(23:59|24)/.test(clock) ? clock.split(':')[0].padStart(2, '0') : undefined
}

/** Where covers begin that nobody has chosen yet: behind last year's, the compulsory one at the hour at which that ends. */
export function firstStarts({ businessStatus, carRiskInfos }: DirectQuote, atMidnight = false): Starts {
  const { endTimeMtpl, endTimeMotor } = sameCode(businessStatus, found.policy) ? carRiskInfos : {}
  const hour = atMidnight ? undefined : hourOf(endTimeMtpl)
  return {
    mtpl: endTimeMtpl ? startAfter(endTimeMtpl, 1, hour) : tomorrow(),
    motor: endTimeMotor ? startAfter(endTimeMotor, 1) : tomorrow(),
  }
}

/** Last year's cover may have lapsed, and an offer may be old: what would have begun already begins tomorrow. */
export const unlessPassed = (start: string) =>
  start && start <= dateTimeFormate(new Date(), 'yyyy-MM-dd HH:mm') ? tomorrow() : start

/** As it was chosen before: without seconds. */
export const storedStart = (time = '') => time.slice(0, 16)

const names = { mtpl: '交强险', motor: '商业险' }

/**
 * What is wrong with the starts of the covers that are chosen. Today counts for the compulsory cover from midnight on, for
 * the commercial ones from a minute later.
 */
export function startFault(starts: Partial<Starts>, today = todayText(), motorFrom = `${today} 00:00`) {
  const last = startAfter(today, 91)
  const isWrong = (start: string | undefined, first: string) => start !== undefined && (start <= first || start > last)
  const wrong = isWrong(starts.motor, motorFrom) ? 'motor' : isWrong(starts.mtpl, today) ? 'mtpl' : undefined
  if (wrong) return `请正确选择${names[wrong]}的起保时间（起保时间在1-90天之内）`
}
