import { timeFormat } from '../../src/domain/date.ts'
import type { Product } from '../catalogue.ts'
import { templates } from './templates.ts'
import { priceTrial, type TrialRequest } from './trial.ts'

const tariffOf = (product: Product) => templates[product.kind](product)

/** Prices a product as it was chosen, or says why it has no price. */
export function priceProduct(product: Product, request: TrialRequest) {
  const [ages] = product.description.split(',')
  return priceTrial(tariffOf(product), ages, request, timeFormat(Date.now()))
}

export function productDetail(product: Product) {
  const { id, prodName, description, insOrganCodeId, prodSort, bannerThumbnailUrl, shareImageUrl } = product
  return {
    id,
    prodName,
    description,
    insOrganCodeId,
    prodSort,
    bannerImageUrl: bannerThumbnailUrl,
    shareImageUrl,
    isShowAmount: 0,
    isShowBirthday: 0,
    isProjectPlan: 0,
    healthType: '1',
  }
}
