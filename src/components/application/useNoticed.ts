import { isSame, type Someone } from '@/domain/application/persons'
import type { Page } from '@/page'

/** The persons by what tells their places in the application apart. */
type People = Record<string, Someone>

/** Has a health notice that was answered before the form: it speaks of those with whom the agent goes on first. */
export function useNoticed(page: Page, noticed?: People) {
  /** What it has said of them isn't true of others. */
  return async function isTheirs(persons: People) {
    const text = '健康告知说明的是原投保人和被保人的情况。如果换了人，请从产品页重新投保。'
    const known = noticed ?? persons
    const areSame = Object.entries(persons).every(([place, person]) => known[place] && isSame(known[place], person))
    if (!areSame && !(await page.ask({ text, buttons: ['返回修改', '没有换人'] }))) return false
    noticed = persons
    return true
  }
}
