import type { NoticeAnswer, Storage } from '@/domain/application/form'
import type { ApplicationRecord } from '@/domain/application/record'
import type { Code } from '@/domain/codes'
import type { Notice, NoticeCase } from '@/domain/notice/notice'
import type { NumberedChoice } from '@/domain/submission/choices'

/** How an insurer wants applications submitted, and how their notices are read again: `<its code>/submission.ts`. */
export interface InsurerSubmission {
  /** The choices in these answers of which it wants the number. Saved answers hold that number. */
  choices?(answers: NoticeAnswer[]): NumberedChoice[]
  /** What is sent beside the application. */
  additions?(storage: Storage): Record<string, unknown>
  /** Gets what has to be there first. False when the application can't be submitted yet. */
  prepare?(record: ApplicationRecord, tools: PreparationTools): Promise<boolean>

  /** Behind the product's id, that of the notice with these answers; where there is none, the product's only one is read. */
  noticeVariant?(answers: NoticeAnswer[]): string
  /** The notice as it is read, where that isn't how it was asked: before the submission, or as `saved`. */
  reading?(notice: Notice, application: NoticeCase, saved: boolean): Notice
  /** The sections of the notice that are open at first, by key. */
  openSections?: string[]
}

export interface PreparationTools {
  storage: Storage
  /** Covers the page while it waits. Gives nothing when the service refuses or doesn't answer, which the agent is told. */
  get<Data>(path: string, query: Record<string, string>): Promise<{ data: Data } | void>
  notice(text: string): void
}

const submissions = import.meta.glob<InsurerSubmission>('./*/submission.ts', { eager: true, import: 'default' })

/** By insurer organ code. */
export const insurerSubmission = (code: Code): InsurerSubmission => submissions[`./${code}/submission.ts`] ?? {}
