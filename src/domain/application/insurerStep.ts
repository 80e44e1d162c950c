import type { Sale } from '@/handover'
import { insurerForm } from '@/insurers/forms'
import type { Page } from '@/page'
import type { productService } from '@/services'
import type { Code } from '../codes'
import type { ApplicationRecord } from './record'

/** What a step needs of the page around it. */
export interface StepTools
  extends Pick<ReturnType<typeof productService>, 'post' | 'form'>, Pick<Page, 'ask' | 'tell'> {
  sale: Sale
  toast(text: string): void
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
