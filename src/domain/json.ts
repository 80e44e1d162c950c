const isRow = (value: unknown) => value === null || (typeof value === 'object' && !Array.isArray(value))

/** An empty value of a record reads as undefined, as if nobody had told it; its key stays. */
function withoutNulls(value: unknown, isServed = false): unknown {
  if (value === null || (isServed && value === 'null')) return undefined
  if (typeof value !== 'object') return value
  if (isServed && Array.isArray(value) && value.every(isRow)) value = value.filter((row) => row !== null)
  const record = value as Record<string | number, unknown>
  for (const key of Object.keys(record)) {
    const entry = record[key]
    if (entry === 'null' || typeof entry === 'object') record[key] = withoutNulls(entry, isServed)
  }
  return record
}

/** Reads what the app has written: `null` comes as undefined. Fails where the text is no JSON. */
export const readJson = (text: string) => withoutNulls(JSON.parse(text))

/**
 * Reads what a service has written. Where it has nothing it may also say "null", or leave an empty row in a list of
 * records, as joined tables do.
 */
export const readReply = (text: string) => withoutNulls(JSON.parse(text), true)

/** Hides what is missing, also where an address or a service has the text "null" or "undefined" in its place. */
export const orBlank = <Value>(value: Value): Value | '' =>
  !value || value === 'null' || value === 'undefined' ? '' : value

/** A list that came as JSON text; empty when there is none that can be read. */
export function parseList<Row>(text: string | null | undefined): Row[] {
  try {
    const list = readReply(text || '[]')
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}

const nullForMissing = (_key: string, value: unknown) => (value === undefined ? null : value)

/** Writes a record so that `readJson` finds every key again. */
export const writeJson = (value: unknown) => JSON.stringify(value, nullForMissing)

/** A record on its way back to the service from which it came: what was `null` is so again. */
export const withNulls = (record: object): Record<string, unknown> => JSON.parse(writeJson(record))
