import { sameCode } from '@/domain/codes'
import { fill } from '@/domain/application/edit'
import { fieldOf, type InsureForm, type NoticeAnswer } from '@/domain/application/form'
import type { ServedItem } from '@/domain/application/items'
import { insuredIsApplicant } from '@/domain/application/persons'
import { getAge, plainDay } from '@/domain/date'
import { savedProduct } from '@/domain/facts/risks'
import type { Product } from '@/domain/trial/product'
import { takenWaivers } from '@/domain/trial/riders'
import { sale } from '@/handover'
import type { Query } from '@/page'

/** What the form begins with. */
export interface Opening {
  product: Product
  /** The id of the saved application. */
  insuredId: string
  /** The fields of a saved application; those of a new one are asked for. */
  items?: ServedItem[]
  /** The id of the premium waiver that the product was priced with. */
  droppedWaiver?: string
}

/** The product as its page priced it, without the waivers: whom they cover is known only here. */
function newApplication(): Opening | undefined {
  const product = sale.productInfo1.read() as Product | undefined
  if (!product) return undefined
  const waivers = takenWaivers(product)
  for (const waiver of waivers) waiver.insured = 0
  return {
    product: { ...product, birthday: plainDay(product.birthday) || undefined },
    insuredId: '',
    droppedWaiver: waivers[0]?.riskId,
  }
}

function savedApplication(): Opening | undefined {
  const saved = sale.insuredInfo.read()
  if (!saved?.apiRateComputeVO) return undefined
  const { id, productId, productType, organCode, clientData, outerLink, apiInsuredItemList, apiRateComputeVO } = saved
  const { mainRisk, additionalRiskList } = sale.productInfo1.read() ?? apiRateComputeVO
  const product = {
    ...savedProduct(productId, apiRateComputeVO),
    mainRisk,
    additionalRiskList: additionalRiskList ?? [],
    // The fields tell it. What stands here can be the applicant's.
    birthday: undefined,
    prodName: apiRateComputeVO.mainRisk.riskName,
    productType,
    clientData,
    outerLink,
    insOrganCodeId: organCode,
  }
  return { product, insuredId: id, items: apiInsuredItemList }
}

/** Nothing when the page was opened without what it needs. */
export const openingOf = ({ pageType }: Query) => (sameCode(pageType, 1) ? savedApplication() : newApplication())

/** The points that apply, as the insurer's web notice names them: "3-7". A saved application has them already. */
export function webNoticeAnswers({ impartcode, serialNumber }: Query): NoticeAnswer[] {
  if (sale.healthType.read() !== '2') return []
  if (!impartcode) return sale.insuredInfo.read()?.apiHealthNoticeVoList ?? []
  const answer = { problemType: '0', problemStatus: '1', problemText: '', serialNumber }
  return impartcode.split('-').map((problemNo) => ({ problemNo, ...answer }))
}

/** Answers that the page was opened with; what can't be read counts as none. */
export function noticeAnswers({ informData }: Query): NoticeAnswer[] {
  try {
    const text = informData.startsWith('%') ? decodeURIComponent(informData) : informData
    const answers = JSON.parse(text)
    return Array.isArray(answers) ? answers : []
  } catch {
    return []
  }
}

/** The product was priced for the birthday of the insured. Children don't apply themselves. */
export function presetBirthday(form: InsureForm) {
  const { birthday } = form.productInfo
  const isApplicant = insuredIsApplicant(form)
  const item = fieldOf(form, isApplicant ? 'appntBirthday' : 'insuredBirthday')
  if (item && birthday && !(isApplicant && getAge(birthday) < 18)) fill(item, birthday)
}
