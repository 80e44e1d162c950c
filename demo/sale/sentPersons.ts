import { sameCode } from '../../src/domain/codes.ts'
import type { StaffEntry } from '../../src/domain/groupPolicy.ts'
import { birthdayIn, isRightIdNumber } from '../../src/domain/idNumber.ts'
import { sumMoney } from '../../src/domain/money.ts'
import type { PricedProduct, RiskItem } from '../../src/domain/trial/product.ts'
import type { Product } from './catalogue.ts'
import type { SentClient } from './ownForms.ts'
import { priceProduct } from './pricing/index.ts'

/* Some forms send their persons in a way of their own. */

/** The premium of a person is that of their risks. */
export function withPremium(client: SentClient): SentClient {
  const { mainRisk, additionalRiskList = [] } = client.apiRateComputeVO ?? {}
  const taken = additionalRiskList.filter(({ insured }) => sameCode(insured, 1))
  return { ...client, computeResult: sumMoney([mainRisk, ...taken].map((risk) => risk?.premium)) }
}

const birthdayOf = (idNo: string) => (isRightIdNumber(idNo) ? birthdayIn(idNo) : '')

export interface OnePerson {
  apiInsuredNewAppnt: Record<string, string>
  apiInsuredNewInsureList: Record<string, string>[]
}

export function payerAndInsured({ apiInsuredNewAppnt: payer, apiInsuredNewInsureList: list }: OnePerson): SentClient[] {
  const insured = list.map(({ relation, insureName: name, insureIdno: idNo, riskJson, ...contact }) =>
    withPremium({
      clientType: relation === '01' ? '1' : relation,
      name,
      idNo,
      phone: contact.insuredPhone,
      email: contact.insureEmail,
      birthday: birthdayOf(idNo),
      apiRateComputeVO: JSON.parse(riskJson),
    }),
  )
  const { appntName: name, appntIdno: idNo, appntPhone: phone, appntEmail: email } = payer
  return [{ clientType: '0', name, idNo, phone, email }, ...insured]
}

export interface Staff extends StaffEntry {
  contactName: string
  contactCerNo: string
  occupation: string
  planCode?: number
  planId: string
}

export interface Company {
  applicant: { name: string; certiNo: string; phone: string }
  startDate: string
  insuredList: Staff[]
}

export const companyAndStaff = ({ applicant, insuredList }: Company, product: Product): SentClient[] => [
  { clientType: '0', name: applicant.name, idNo: applicant.certiNo, phone: applicant.phone },
  ...asClients(insuredList, product),
]

/** The service looks up itself what a plan costs in an occupation. */
export const asClients = (staff: Staff[], product: Product): SentClient[] =>
  staff.map(({ contactName, contactCerNo, occupation, planCode = 0, planId, premium }) => {
    const plan = { id: 'f0a1d8e546b54d51a2f5100e5dd76f50', optionList: [{ id: planId, checked: 1 }] }
    const request = {
      productId: product.id,
      birthday: birthdayOf(contactCerNo),
      mainRisk: { parameterList: [plan] } as unknown as RiskItem,
      realJobLevel: planCode > 2 ? 1 : occupation.slice(-1),
    }
    const reply = priceProduct(product, request, '')
    const priced: Partial<PricedProduct> = typeof reply === 'string' ? {} : reply.productRateVO
    return {
      clientType: '3',
      name: contactName,
      idNo: contactCerNo,
      computeResult: premium,
      apiRateComputeVO: priced as PricedProduct,
    }
  })
