import type { NoticeAnswer } from '@/domain/application/form'
import type { ApplicationRecord } from '@/domain/application/record'
import type { Code } from '@/domain/codes'
import type { NumberedChoice } from '@/domain/submission/choices'
import type { Sale } from '@/handover'
import type { productService } from '@/services'

/** How an insurer wants applications submitted: `<its code>/submission.ts`. */
export interface InsurerSubmission<InsurersAnswer = NoticeAnswer> {
  /** The answers of this sale, where the notice doesn't keep them in the application. */
  answers?(sale: Sale): InsurersAnswer[]
  /** The choices in these answers of which it wants the number. Saved answers hold that number. */
  choices?(answers: NoticeAnswer[]): NumberedChoice[]
  /** What is sent beside the application. */
  additions?(sale: Sale): Record<string, unknown>
  /** Gets what has to be there first. False when the application can't be submitted yet. */
  prepare?(record: ApplicationRecord, tools: PreparationTools): Promise<boolean>
  /** What the application will still be asked for of this sale. Keeps it under its id, which may come after the sale. */
  keep?(sale: Sale): (id: string) => void
}

interface PreparationTools extends Pick<ReturnType<typeof productService>, 'get'> {
  toast(text: string): void
}

const submissions = import.meta.glob<InsurerSubmission>('./*/submission.ts', { eager: true, import: 'default' })

/** By insurer organ code. */
export const insurerSubmission = (code: Code): InsurerSubmission => submissions[`./${code}/submission.ts`] ?? {}
