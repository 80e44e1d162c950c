import type { Sale } from '@/handover'
import { insurerSubmission } from '@/insurers/submissions'
import type { NoticeAnswer } from '../application/form'
import type { ApplicationRecord } from '../application/record'
import type { Code } from '../codes'
import { numbered } from './choices'

/** The record with the answers that count: those of a notice on the insurer's site stand apart from it. */
export const withAnswers = (record: ApplicationRecord, webAnswers?: NoticeAnswer[]): ApplicationRecord =>
  webAnswers ? { ...record, apiHealthNoticeVoList: webAnswers } : record

/** What was said to the health notice in the app. */
export const answersOf = (record: ApplicationRecord, insurer: Code, sale: Sale) =>
  insurerSubmission(insurer).answers?.(sale) ?? record.apiHealthNoticeVoList

/** An application as the service takes it. The record stays as it is, so that it can be submitted again. */
export function submissionBody(record: ApplicationRecord, insurer: Code, sale: Sale, id = record.id) {
  const { choices, additions } = insurerSubmission(insurer)
  const answers = answersOf(record, insurer, sale)
  return {
    ...record,
    id,
    // The rows of its answers belong to the application that it was saved as.
    apiInsuredDataList:
      id === record.id
        ? record.apiInsuredDataList
        : record.apiInsuredDataList.map((row) => ({ ...row, id: undefined })),
    // For the pages of the app only.
    apiInsuredDataList1: undefined,
    apiHealthNoticeVoList: numbered(answers, choices?.(answers) ?? []),
    ...additions?.(sale),
  }
}
