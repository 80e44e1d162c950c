import { nameOfCode } from '../codes'
import type { Answers, Field } from './fields'

/**
 * Answers as a service gives them back. A code that no option has names nothing; `filler` stands for a text or a day
 * that is empty.
 */
export function savedAnswers(fields: Field[], saved: Record<string, unknown>, filler = ''): Answers {
  const read = (field: Field) => {
    const text = String(saved[field.key] ?? '')
    if (field.kind === 'choice') return nameOfCode(field.options, text)
    return text || (field.kind === 'occupation' ? '' : filler)
  }
  return Object.fromEntries(fields.map((field) => [field.key, read(field)]))
}

/** The fields, with this one in the place of its namesake. */
export const withField = (fields: Field[], own: Field) => fields.map((field) => (field.key === own.key ? own : field))
