import { sameCode } from '../../src/domain/codes.ts'
import { getBirthDay, validateCardNo } from '../../src/domain/idNumber.ts'
import { sumMoney, type Amount } from '../../src/domain/money.ts'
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

const birthdayIn = (idNo: string) => (validateCardNo(idNo) ? getBirthDay(idNo) : '')

export interface OnePerson {
  apiInsuredNewAppnt: Record<string, string>
  apiInsuredNewInsureList: Record<string, string>[]
}

export function payerAndInsured({ apiInsuredNewAppnt: payer, apiInsuredNewInsureList: list }: OnePerson): SentClient[] {
  const insured = list.map(({ relation, insureName: name, insureIdno: idNo, riskJson }) =>
    withPremium({
      clientType: relation === '01' ? '1' : relation,
      name,
      idNo,
      birthday: birthdayIn(idNo),
      apiRateComputeVO: JSON.parse(riskJson),
    }),
  )
  return [{ clientType: '0', name: payer.appntName, idNo: payer.appntIdno, phone: payer.appntPhone }, ...insured]
}

interface Staff {
  contactName: string
  contactCerNo: string
  occupation: string
  planCode?: number
  planId: string
  premium: Amount
}

export interface Company {
  applicant: { name: string; certiNo: string; phone: string }
  insuredList: Staff[]
}

/** The service looks up itself what a plan costs in an occupation. */
export function companyAndStaff({ applicant, insuredList }: Company, product: Product, site: string): SentClient[] {
  const { name, certiNo, phone } = applicant
  const staff = insuredList.map(({ contactName, contactCerNo, occupation, planCode = 0, planId, premium }) => {
    const plan = { id: 'f0a1d8e546b54d51a2f5100e5dd76f50', optionList: [{ id: planId, checked: 1 }] }
    const reply = priceProduct(
      product,
      {
        productId: product.id,
        birthday: birthdayIn(contactCerNo),
        mainRisk: { parameterList: [plan] } as unknown as RiskItem,
        realJobLevel: planCode > 2 ? 1 : occupation.slice(-1),
      },
      site,
    )
    const priced: Partial<PricedProduct> = typeof reply === 'string' ? {} : reply.productRateVO
    return {
      clientType: '3',
      name: contactName,
      idNo: contactCerNo,
      computeResult: premium,
      apiRateComputeVO: priced as PricedProduct,
    }
  })
  return [{ clientType: '0', name, idNo: certiNo, phone }, ...staff]
}
