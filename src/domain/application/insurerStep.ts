import { insurerForm } from '@/insurers/forms'
import type { Code } from '../codes'
import type { Storage } from './form'
import type { ApplicationRecord } from './record'

/** What a step needs of the page around it. */
export interface StepTools {
  storage: Storage
  /** Covers the page while it waits. Rejects when no reply comes; gives nothing once the agent has left the form. */
  post(path: string, body: Record<string, unknown>, asForm?: boolean): Promise<Reply | undefined>
  ask(question: { title: string; text: string; buttons: [no: string, yes: string] }): Promise<boolean>
  tell(text: string): void
  toast(text: string): void
}

interface Reply {
  code: Code
  message?: string
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each step knows what it asked for
  data: any
}

/** Gives the page to open: `next`, if the insurer has nothing else in mind, or none when the form stays. */
export type InsurerStep = (
  record: ApplicationRecord,
  next: string,
  tools: StepTools,
) => Promise<string | undefined | void>

/** The page to open once the insurer of the application has had its say. */
export const passInsurer = (insurer: Code, record: ApplicationRecord, next: string, tools: StepTools) =>
  insurerForm(insurer).step?.(record, next, tools) ?? Promise.resolve(next)
