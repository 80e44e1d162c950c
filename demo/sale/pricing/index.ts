import { dayAt } from '../../../src/domain/date.ts'
import type { Product } from '../catalogue.ts'
import { documentsAddress } from './documents.ts'
import { tariffOf } from './tariffs.ts'
import { priceTrial, type TrialRequest } from './trial.ts'

export { productDetail } from './detail.ts'
export { productDocuments } from './documents.ts'
export type { TrialRequest } from './trial.ts'

/** Prices a product as it was chosen, or says why it has no price. `site` is where the services lie. */
export function priceProduct(product: Product, request: TrialRequest, site: string) {
  const [ages] = product.description.split(',')
  const documents = documentsAddress(site, product.id)
  return priceTrial(tariffOf(product), request, { ages, documents, today: dayAt(Date.now()) })
}
