import { sameCode } from '../codes'
import { productRule } from '../productRules'
import { chosenOption, parametersOf } from './choices'
import type { Product } from './product'

/** The application form of every product that has none of its own. */
export const generalForm = '/pages/product/insureInfo'

/** Where the application is filled in; some products take it to a page of their own only once their notice is read. */
export function applicationPage({ id }: Pick<Partial<Product>, 'id'>, noticeRead = false) {
  const { application } = productRule(id)
  const isOwn = application && (noticeRead || !application.afterNotice)
  return isOwn ? `${application.page}?id=${id}` : generalForm
}

/** Whether the agent answers a notice before the application. */
export function hasNotice(product: Product) {
  if (applicationPage(product) !== generalForm || sameCode(product.healthType, 1)) return false
  return Boolean(product.healthNotice || product.outerLink)
}

/** What follows when something in the notice applies. */
export function afterConcern({ id, healthType, mainRisk }: Product) {
  const { questionnaire } = productRule(id)
  if (!questionnaire) return sameCode(healthType, 2) ? 'webNotice' : 'end'
  if (!mainRisk) return 'application'
  const parameter = parametersOf(mainRisk).find((parameter) => parameter.id === questionnaire.parameter)
  const option = parameter && chosenOption(parameter)
  return !option || option.id === questionnaire.option ? 'questionnaire' : 'refusal'
}

const summaryFields = [
  'id',
  'prodName',
  'clientData',
  'riskClauses',
  'riskProtections',
  'computeResult',
  'mainRisk',
  'birthday',
  'maxBirthday',
  'minBirthday',
  'additionalRiskList',
] as const

const withSlashes = (date = '') => date.replaceAll('-', '/')

/** What the application forms read, by storage key. They expect the birthday limits with slashes. */
export function handedOver(product: Product) {
  const { minBirthday, maxBirthday } = product
  const dated = { ...product, minBirthday: withSlashes(minBirthday), maxBirthday: withSlashes(maxBirthday) }
  return {
    productInfo: Object.fromEntries(summaryFields.map((field) => [field, dated[field]])),
    productInfo1: { ...dated, mainIndex: 0 },
  }
}
