import { useSending } from '@/components/underwriting/useSending'
import type { ApplicationRecord } from '@/domain/application/record'
import type { Code } from '@/domain/codes'
import { submissionBody } from '@/domain/submission/body'
import type { NextStep } from '@/domain/submission/reply'
import { currentSale } from '@/handover'
import { insurerSubmission } from '@/insurers/submissions'
import type { Page } from '@/page'
import { productService } from '@/services'
import { useMobileCheck } from './useMobileCheck'
import { useNextStep } from './useNextStep'

/** The way of an application from "提交" to wherever its answer leads. */
export function useSubmission(page: Page, record: ApplicationRecord, insurer: Code) {
  const sale = currentSale()
  const mobile = useMobileCheck(page)
  const leadOn = useNextStep(page, insurer)

  async function prepare() {
    if (!mobile.passes()) return false
    const { get } = productService(page)
    return (await insurerSubmission(insurer).prepare?.(record, { get, toast: sale.toast })) ?? true
  }

  function follow(step: NextStep) {
    const { insureId: id, message } = step.reply
    if (step.to === 'furtherDocuments') sale.addInsureInfo.write({ ...record, id, message, organCode: insurer })
    return leadOn(step)
  }

  const { verdict, once, submit } = useSending(page, record, insurer, {
    body: (id) => submissionBody(record, insurer, sale, id),
    prepare,
    confirms: true,
    follow,
  })

  return { mobile, verdict, submit: once(submit) }
}
