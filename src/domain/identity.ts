import { sameCode, type Code } from './codes'

/**
 * Whether somebody tells of another car or person than the one that is known. The first `marks` that both have decide: as
 * one of them alone may have been corrected, all have to differ. What the services hide behind a "*" says nothing. Without
 * a common one they are two, but a page of a paper that names nobody belongs to whoever is known.
 */
export function isOther<Known extends object>(known: Known, told: Known, ...marks: (keyof Known)[][]) {
  const has = (record: Known) => (field: keyof Known) => record[field] && !String(record[field]).includes('*')
  const shared = marks.map((fields) => fields.filter(has(known)).filter(has(told))).find(({ length }) => length)
  if (shared) return !shared.some((field) => sameCode(known[field] as Code, told[field] as Code))
  return [known, told].every((record) => marks.flat().some(has(record)))
}

/** Two cars or persons hardly have a date in common: what is as it was `before` hasn't been told anew. */
export const sameDates = <Known extends object>(before: Known, now: Known) =>
  Object.keys(now).filter(
    (field) => field.endsWith('Date') && now[field as keyof Known] === before[field as keyof Known],
  )
