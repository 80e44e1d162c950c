import type { NoticeAnswer } from '../application/form'
import type { Persons } from '../application/persons'
import type { Code } from '../codes'
import type { RiskItem } from '../trial/product'
import type { Answers } from './answers'
import type { AnswerFormat } from './format'
import type { Group, Question } from './question'

/** What a notice depends on. */
export interface NoticeCase {
  /** The product's id; with "-1" behind it where a premium waiver has a notice of its own. */
  id: string
  persons: Persons
  riders: RiskItem[]
  /** Set where the answers are read again: these, before they are submitted or as they were saved. */
  read?: ReadAnswers
}

interface ReadAnswers {
  answers: NoticeAnswer[]
  saved: boolean
}

/**
 * The notice of an insurer, for one application: `insurers/<code>/notice.ts` makes it. Page, checks, record, review and
 * preview read the same one.
 */
export interface Notice {
  /** In their order on screen. One without questions isn't there. */
  sections: Section[]
  /** In the order in which gaps are told. */
  checks: Section[]
  /** In the order in which answers are recorded. */
  records: Section[]
  /** Gaps in added entries are told after all others. */
  checksEntriesLast?: boolean
  /** Answers given before are there again, from a saved application or from an earlier visit. */
  restores?: boolean
  /** Why a "是" or a further entry isn't taken. */
  objection?(question: Question, answers: Answers): string | undefined
  /** The page to go on to, if it isn't the review. */
  next?: string
}

/** What one person is asked under one title. */
export interface Section {
  /** The answers are kept under it. */
  key: string
  whose: 'applicant' | 'insured' | 'agent'
  title: string
  questions: Question[]
  /** The groups that the person belongs to. */
  groups?: Partial<Record<Group, boolean>>
  /** Nobody is asked, but what the questions begin with is recorded. */
  unasked?: boolean
  /** Only these questions are asked, by code. */
  asks?: string[]
  /** Is open at first where the answers are read again. */
  readOpen?: boolean
  /** The section whose answers count here as well, since it is the same person. */
  sameAs?: Section

  /** What messages call it: "被保人财务告知". */
  name: string
  /** Where a gap is, before the name of the input. As a rule "被保人财务告知第3条问题的"; numbers count every row. */
  place?(question: Question, number: number): string
  /** The same for an added entry. */
  entryPlace?(question: Question, number: number): string

  /** Whose answers these are in the record: as a rule "0" the insured's, "1" the applicant's, "2" the agent's. */
  type?: string
  /** Recorded as the status of a question that isn't asked, in place of what it begins with. */
  unaskedStatus?: Code
  /** How answers are written; as a rule details are joined by "#". */
  format?: AnswerFormat
}

/** One rule for page, checks and record. */
export const isAsked = ({ unasked, asks, groups }: Section, { code, for: group }: Question) =>
  !unasked && (!asks || (code !== undefined && asks.includes(code))) && (!group || Boolean(groups?.[group]))
