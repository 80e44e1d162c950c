import { addYears, todayText } from '@/domain/date'

/** The days "yyyy-mm-dd" that can be picked. A picker without an answer opens at the likely one, or else at today. */
export interface Days {
  earliest?: string
  latest?: string
  likely?: string
}

/** When somebody can have been born: hardly today, and most customers are grown-ups. */
export const birthdays = (likely?: string, today = todayText()): Days => ({
  earliest: addYears(today, -100),
  latest: today,
  likely: likely || addYears(today, -35),
})
