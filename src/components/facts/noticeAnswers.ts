import type { NoticeAnswer } from '@/domain/application/form'
import { personsOf, type StoredApplication } from '@/domain/application/persons'
import type { Code } from '@/domain/codes'
import { answeredSections } from '@/domain/facts/notice'
import { positioned } from '@/domain/submission/choices'
import { findNotice } from '@/insurers/notices'
import { insurerSubmission } from '@/insurers/submissions'

/** An application with its answers, in progress or as it was saved. */
export interface AnsweredApplication {
  insurer: Code
  productId: string
  application: StoredApplication
  answers: NoticeAnswer[]
  saved: boolean
}

/** The answers laid back onto the questions of the insurer; nothing while the app doesn't have these. */
export async function readAnswers({ insurer, productId, application, answers, saved }: AnsweredApplication) {
  const { choices, noticeVariant, reading, openSections = [] } = insurerSubmission(insurer)
  const variant = productId + (noticeVariant?.(answers) ?? '')
  const id = findNotice(variant) ? variant : productId
  const noticeOf = await findNotice(id)?.()
  if (!noticeOf) return undefined
  const { additionalRiskList: riders = [] } = application.apiRateComputeVO
  const noticeCase = { id, persons: personsOf(application), riders }
  const notice = noticeOf(noticeCase)
  const kept = saved ? positioned(answers, choices?.(answers) ?? []) : answers
  const sections = answeredSections(reading?.(notice, noticeCase, saved) ?? notice, kept)
  return sections.map((section) => ({ ...section, isOpen: openSections.includes(section.key) }))
}
