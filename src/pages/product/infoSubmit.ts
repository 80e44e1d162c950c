import type { InsurersApplication } from '@/components/facts/noticeAnswers'
import type { ApplicationRecord } from '@/domain/application/record'
import { sameCode } from '@/domain/codes'
import { recordSections } from '@/domain/facts/items'
import { riskFacts, totalledProduct } from '@/domain/facts/risks'
import { answersOf, withAnswers } from '@/domain/submission/body'
import { paysMonthly } from '@/domain/trial/choices'
import { currentSale, type Sale } from '@/handover'
import type { Page } from '@/page'
import { useSubmission } from './infoSubmit/useSubmission'

/** The application as the pages before this one have left it. */
function openApplication(sale: Sale): ApplicationRecord | undefined {
  const record = sale.insureInfoData.read()
  if (!record || !sameCode(sale.healthType.read(), 2)) return record
  const webAnswers = sale.healthTypeWV.read() ?? []
  sale.healthTypeWV.remove()
  return withAnswers(record, webAnswers)
}

function review(page: Page, record: ApplicationRecord, sale: Sale) {
  const { productId, apiRateComputeVO: priced, isShowAmount } = record
  const insurer = sale.productInfo1.read()?.insOrganCodeId
  const notice: InsurersApplication = {
    insurer,
    productId,
    application: record,
    answers: answersOf(record, insurer, sale),
    saved: false,
    photos: sale.form.read()?.imgList,
  }
  return {
    risks: riskFacts(productId, priced, isShowAmount),
    sections: recordSections(record, sale.showRiskInfo.read() === 'true'),
    product: totalledProduct(productId, priced),
    monthly: paysMonthly(priced.mainRisk),
    /** Answered in the app. */
    notice: sameCode(sale.healthType.read(), 1) ? notice : undefined,
    submission: useSubmission(page, record, insurer),
  }
}

/** The application before it is submitted: nothing of it changes here. Nothing when there is none. */
export function useInfoSubmit(page: Page) {
  const sale = currentSale()
  const record = openApplication(sale)
  return record && review(page, record, sale)
}
