import { sameCode, type Code } from '../codes'
import { productRule } from '../productRules'
import type { Product } from '../trial/product'
import { draftBeneficiaries } from './beneficiaries'
import { fieldOf, itemsOf, valueOf } from './form'
import type { Fault, InsureForm, NoticeAnswer, Storage } from './form'
import { regularMatch } from './formats'
import { chosenOption, type InsureItem } from './items'
import { personsOf } from './persons'

/** An answer as the application service stores it. */
interface InsuredData {
  itemId?: string
  id?: string
  dataLabel: string
}

/** An application on its way to the application service, by way of the pages that complete it. */
export interface ApplicationRecord {
  id: string
  productId: string
  apiInsuredDataList: InsuredData[]
  /** The fields in full, for those pages. */
  apiInsuredDataList1: (InsureItem & { dataLabel: string })[]
  apiHealthNoticeVoList: NoticeAnswer[]
  apiRateComputeVO: ReturnType<typeof pricedProduct>
  isShowAmount?: Code
}

const withoutBlanks = (text: string) => text.replace(/\s/g, '')

function submittedValue({ label, subValue }: InsureItem, { showRiskInfo }: InsureForm) {
  const isRenewal = label === 'riskRenew' || label === 'RenewFlag'
  return isRenewal && !showRiskInfo ? '' : withoutBlanks(subValue)
}

const answers = (form: InsureForm, textOf: (item: InsureItem) => string): InsuredData[] =>
  itemsOf(form).map((item) => ({ itemId: item.itemId, id: item.dataId, dataLabel: textOf(item) }))

function pricedProduct({ id, mainRisk, additionalRiskList, computeResult, computeResult2, ...product }: Product) {
  const { birthday, minBirthday, maxBirthday } = product
  return {
    productId: id,
    mainRisk,
    additionalRiskList,
    computeResult,
    computeResult2: computeResult2 ?? false,
    birthday,
    minBirthday,
    maxBirthday,
  }
}

/** Of a form that has passed its checks. */
export function applicationRecord(form: InsureForm, isShowAmount: Code = ''): ApplicationRecord {
  const dataLabel = (item: InsureItem) => submittedValue(item, form)
  return {
    id: form.insuredId,
    productId: form.productInfo.id,
    apiInsuredDataList: answers(form, dataLabel),
    apiInsuredDataList1: itemsOf(form).map((item) => ({ ...item, dataLabel: dataLabel(item) })),
    apiHealthNoticeVoList: form.apiHealthNoticeVoList,
    apiRateComputeVO: pricedProduct(form.productInfo),
    isShowAmount,
  }
}

/** Leaves the application where the pages behind the form look for it. */
export function handOver({ showRiskInfo, productInfo }: InsureForm, record: ApplicationRecord, storage: Storage) {
  storage.set('showRiskInfo', String(showRiskInfo))
  storage.set('insureInfoData', JSON.stringify(record))
  storage.set('clientData', productInfo.clientData ?? '')
  storage.set('riskClauses', JSON.stringify(productInfo.riskClauses ?? []))
}

/** The product's own notice, or the page on which the application is reviewed. */
export function pageAfterForm({ productInfo: { id }, huoMianType, reopened }: InsureForm, healthType: Code) {
  if (!sameCode(healthType, 1)) return '/pages/product/infoSubmit'
  const variant = productRule(id).waiverNotice && sameCode(huoMianType, 1) ? '-1' : ''
  return `/pages/inform/${id}${variant}?pageType=${reopened ? 1 : 0}`
}

/** Of a form as the agent leaves it, for the service to keep. */
export function interimRecord(form: InsureForm) {
  const draftValue = ({ beneficiaryList, subValue }: InsureItem) =>
    beneficiaryList.length ? draftBeneficiaries(beneficiaryList) : withoutBlanks(subValue)
  return {
    id: form.insuredId,
    productId: form.productInfo.id,
    apiInsuredDataList: answers(form, draftValue),
    apiInsuredDataList1: [],
    apiHealthNoticeVoList: form.apiHealthNoticeVoList,
    apiRateComputeVO: {
      ...pricedProduct(form.productInfo),
      birthday: valueOf(form, 'appntBirthday'),
      insureBirthday: valueOf(form, 'insuredBirthday'),
    },
  }
}

/** An application can be kept only with the id numbers of its persons. */
export function interimFault(form: InsureForm, today: string): Fault | undefined {
  const { applicant, insuredIsApplicant } = personsOf(form, today)
  if (form.computeTip) return { text: form.computeTip, brief: true }
  if (!hasIdNumber(form, 'appnt')) return { text: '请输入正确的投保人证件号', brief: false }
  if (applicant.age < 18) return { text: '投保人年龄不能小于18岁', brief: true }
  const isNumbered = insuredIsApplicant || hasIdNumber(form, 'insured')
  if (!isNumbered) return { text: '请输入正确的被保人证件号', brief: false }
}

function hasIdNumber(form: InsureForm, person: 'appnt' | 'insured') {
  const idType = fieldOf(form, person + 'IdType')
  const isIdCard = idType && sameCode(chosenOption(idType)?.label, 0)
  return regularMatch(isIdCard ? 0 : 5)!.test(valueOf(form, person + 'IdNo'))
}

/** A new application is known by the id of its first save; a reopened one keeps its own. */
export function keepSavedId(form: InsureForm, id: Code) {
  if (!form.reopened) form.insuredId = String(id ?? '')
}
