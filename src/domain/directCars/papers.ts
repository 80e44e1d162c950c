import { sameCode, type Code } from '../codes'

/**
 * Whether a paper tells of another car or person than the one that is known: the first field that both have in full
 * decides. What the services hide stands behind a "*".
 */
export function isOthers<Known extends object>(known: Known, read: Known, fields: (keyof Known)[]) {
  const told = (record: Known, field: keyof Known) => record[field] && !String(record[field]).includes('*')
  const field = fields.find((field) => told(known, field) && told(read, field))
  return field !== undefined && !sameCode(known[field] as Code, read[field] as Code)
}
