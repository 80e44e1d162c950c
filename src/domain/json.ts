const isRow = (value: unknown) => value === null || (typeof value === 'object' && !Array.isArray(value))

/**
 * An empty value of a record reads as undefined, as if nobody had told it; its key stays. An empty row, as joined tables
 * leave it where there is none, goes from a list of records.
 */
function withoutNulls(value: unknown): unknown {
  if (value === null || value === 'null') return undefined
  if (typeof value !== 'object') return value
  if (Array.isArray(value) && value.every(isRow)) value = value.filter((row) => row !== null)
  const record = value as Record<string | number, unknown>
  for (const key of Object.keys(record)) {
    const entry = record[key]
    if (entry === 'null' || typeof entry === 'object') record[key] = withoutNulls(entry)
  }
  return record
}

/** Reads what a service or the storage has written: `null` comes as undefined. Fails where the text is no JSON. */
export const readJson = (text: string) => withoutNulls(JSON.parse(text))

/** A list that came as JSON text; empty when there is none that can be read. */
export function parseList<Row>(text: string | null | undefined): Row[] {
  try {
    const list = readJson(text || '[]')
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
