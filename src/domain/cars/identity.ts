import { sameCode, type Code } from '../codes'

/**
 * Whether somebody tells of another car or person than the one that is known: the first field that both have in full
 * decides, and without one they count as two. What the services hide stands behind a "*". A page of a paper that names
 * nobody belongs to whoever is known.
 */
export function isOthers<Known extends object>(known: Known, told: Known, fields: (keyof Known)[]) {
  const given = (record: Known) => fields.filter((field) => record[field] && !String(record[field]).includes('*'))
  const [ofKnown, ofTold] = [given(known), given(told)]
  const field = ofKnown.find((field) => ofTold.includes(field))
  return field ? !sameCode(known[field] as Code, told[field] as Code) : ofKnown.length > 0 && ofTold.length > 0
}
