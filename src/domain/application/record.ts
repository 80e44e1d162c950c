import type { Sale } from '@/handover'
import { sameCode, type Code } from '../codes'
import { todayText } from '../date'
import { productRule } from '../productRules'
import { isOthers, personsKey, type SentApplications } from '../submission/sent'
import type { Product } from '../trial/product'
import { concernsRenewal } from '../trial/renewal'
import { draftBeneficiaries, submittedBeneficiaries } from './beneficiaries'
import { hasPassed } from './dates'
import { fieldOf, itemsOf, valueOf } from './form'
import type { Fault, InsureForm, NoticeAnswer } from './form'
import { formatOf } from './formats'
import { chosenOption, control, isKind, type InsureItem } from './items'
import { isWaived, personsOf } from './persons'
import { isShown, unaskedValue } from './shown'
import { withoutBlanks } from './values'

/** An answer as the application service stores it. */
interface InsuredData {
  itemId?: string
  id?: string
  dataLabel: string
}

interface SubmittedItem extends InsureItem {
  dataLabel: string
  /** Whether the form showed it. */
  hOrw: 'show' | 'hide'
}

/** An application on its way to the application service, by way of the pages that complete it. */
export interface ApplicationRecord {
  id: string
  productId: string
  apiInsuredDataList: InsuredData[]
  /** The fields in full, for those pages. */
  apiInsuredDataList1: SubmittedItem[]
  apiHealthNoticeVoList: NoticeAnswer[]
  apiRateComputeVO: ReturnType<typeof pricedProduct>
  isShowAmount?: Code
}

/** A field with the answer that goes on: that of the form, unless it isn't shown. */
function submittedItem(form: InsureForm, item: InsureItem): SubmittedItem {
  if (!isShown(form, item)) {
    const value = unaskedValue(item)
    return { ...item, defValue: value, subValue: value, dataLabel: value, hOrw: 'hide' }
  }
  const isOfBeneficiaries = isKind(item, control.beneficiaries)
  const subValue = isOfBeneficiaries ? submittedBeneficiaries(item.beneficiaryList) : item.subValue
  return { ...item, subValue, dataLabel: withoutBlanks(subValue), hOrw: 'show' }
}

const dataOf = ({ itemId, dataId }: InsureItem, dataLabel: string): InsuredData => ({ itemId, id: dataId, dataLabel })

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
  const items = itemsOf(form).map((item) => submittedItem(form, item))
  return {
    id: form.insuredId,
    productId: form.productInfo.id,
    apiInsuredDataList: items.map((item) => dataOf(item, item.dataLabel)),
    apiInsuredDataList1: items,
    apiHealthNoticeVoList: form.apiHealthNoticeVoList,
    apiRateComputeVO: pricedProduct(form.productInfo),
    isShowAmount,
  }
}

/** Leaves the application where the pages behind the form look for it. */
export function handOver({ productInfo, pricedOn }: InsureForm, record: ApplicationRecord, sale: Sale) {
  sale.showRiskInfo.write(String(concernsRenewal(productInfo)))
  sale.pricedOn.write(pricedOn)
  sale.insureInfoData.write(record)
  sale.clientData.write(productInfo.clientData ?? '')
  sale.riskClauses.write(productInfo.riskClauses ?? [])
}

/** What days that have gone by since it was priced have made of an application; nothing when it can still go out. */
export function outdatedBy(record: ApplicationRecord, pricedOn: string, today = todayText()) {
  const passed = record.apiInsuredDataList1.find((item) => hasPassed(item, today))
  if (passed) return `${passed.moduleName}中的${passed.name}已过`
  // The age of somebody who only pays has no price.
  const agesOn = (day: string) => {
    const { applicant, insured, isWaived } = personsOf(record, day)
    return [insured.age, isWaived && applicant.age].join()
  }
  return pricedOn && agesOn(pricedOn) !== agesOn(today) ? '投保人或被保人的年龄已变' : ''
}

/** The product's own notice, or the page on which the application is reviewed. */
export function pageAfterForm(form: InsureForm, healthType: Code) {
  if (!sameCode(healthType, 1)) return '/pages/product/infoSubmit'
  const { id } = form.productInfo
  const variant = productRule(id).waiverNotice && isWaived(form) ? '-1' : ''
  return `/pages/inform/${id}${variant}?pageType=${form.reopened ? 1 : 0}`
}

/** Of a form as the agent leaves it, for the service to keep. */
export function interimRecord(form: InsureForm) {
  const draftValue = ({ beneficiaryList, subValue }: InsureItem) =>
    beneficiaryList.length ? draftBeneficiaries(beneficiaryList) : withoutBlanks(subValue)
  return {
    id: form.insuredId,
    productId: form.productInfo.id,
    apiInsuredDataList: itemsOf(form).map((item) => dataOf(item, draftValue(item))),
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
  if (!hasIdNumber(form, 'appnt')) return { text: '请输入正确的投保人证件号', at: fieldOf(form, 'appntIdNo') }
  if (applicant.age < 18) return { text: '投保人年龄不能小于18岁', brief: true }
  const isNumbered = insuredIsApplicant || hasIdNumber(form, 'insured')
  if (!isNumbered) return { text: '请输入正确的被保人证件号', at: fieldOf(form, 'insuredIdNo') }
}

function hasIdNumber(form: InsureForm, person: 'appnt' | 'insured') {
  const idType = fieldOf(form, person + 'IdType')
  const isIdCard = idType && sameCode(chosenOption(idType)?.label, 0)
  return formatOf(isIdCard ? 0 : 5)!.test(valueOf(form, person + 'IdNo'))
}

/** An application that was submitted stays as it is when the form is changed for other persons: theirs is a new one. */
export function leaveOthers(form: InsureForm, sent: SentApplications) {
  if (!isOthers(sent, form.insuredId, personsKey(form))) return
  form.insuredId = ''
  form.reopened = false
  itemsOf(form).forEach((item) => (item.dataId = undefined))
}

/** A new application is known by the id of its first save, a later one may not tell it; a reopened one keeps its own. */
export function keepSavedId(form: InsureForm, id: Code) {
  if (!form.reopened && id) form.insuredId = String(id)
}
