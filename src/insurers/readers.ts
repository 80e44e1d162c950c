import type { Code } from '@/domain/codes'
import { noticeReader, type AnswerReader } from '@/domain/facts/notice'
import { hasNotice, loadNotice } from './notices'

/** An insurer's own way to read its answers again; most have none, and their notice tells enough. */
const readers = import.meta.glob<AnswerReader>('./*/reading.ts', { import: 'default' })

/** What reads the answers to an insurer's health notice. Loaded when they are looked at. */
export async function loadReader(insurer: Code): Promise<AnswerReader> {
  const reader = readers[`./${insurer}/reading.ts`]
  if (reader) return reader()
  return noticeReader(hasNotice(insurer) ? await loadNotice(insurer) : (await import('./usualNotice')).default)
}
