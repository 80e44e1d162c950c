import type { InsurersApplication } from '@/components/facts/noticeAnswers'
import { useRecord } from '@/components/useRecord'
import { answered, type SavedApplication } from '@/domain/application/saved'
import { sameCode } from '@/domain/codes'
import { savedSections } from '@/domain/facts/items'
import { riskFacts, savedProduct } from '@/domain/facts/risks'
import { paysMonthly } from '@/domain/trial/choices'
import type { Page } from '@/page'
import { productService } from '@/services'

function preview(application: SavedApplication) {
  const { productId, apiRateComputeVO: priced, isShowAmount } = application
  return {
    risks: riskFacts(productId, priced, isShowAmount),
    sections: savedSections(application),
    product: savedProduct(productId, priced),
    monthly: paysMonthly(priced.mainRisk),
    notice: noticeOf(application),
  }
}

/** Nothing where the app didn't ask for the health. */
function noticeOf(saved: SavedApplication): InsurersApplication | undefined {
  if (!sameCode(saved.healthType, 1)) return undefined
  return {
    insurer: saved.organCode,
    productId: saved.productId,
    application: answered(saved),
    answers: saved.apiHealthNoticeVoList ?? [],
    saved: true,
    photos: saved.apiProdInsuredClientList?.map(({ clientDataPath }) => clientDataPath),
  }
}

/** A saved application, to be read. */
export function useMyOrderDetail(page: Page) {
  const application = useRecord(async () => {
    const asked = { insuredId: page.query.id }
    const reply = await productService(page).post<SavedApplication>('/api/insured/insuredInfo', asked)
    return reply?.data && preview(reply.data)
  })
  page.onLoad(application.load)
  return application
}
