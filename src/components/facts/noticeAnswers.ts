import type { Code } from '@/domain/codes'
import type { AnsweredApplication } from '@/domain/facts/notice'
import { positioned } from '@/domain/submission/choices'
import { loadReader } from '@/insurers/readers'
import { insurerSubmission } from '@/insurers/submissions'

export interface InsurersApplication extends AnsweredApplication {
  insurer: Code
}

/** What was said to the health notice of the insurer, section by section. */
export async function readAnswers({ insurer, ...application }: InsurersApplication) {
  const { answers, saved } = application
  const read = await loadReader(insurer)
  const choices = insurerSubmission(insurer).choices?.(answers) ?? []
  return read({ ...application, answers: saved ? positioned(answers, choices) : answers })
}
