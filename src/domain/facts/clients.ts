import type { ProductForm } from '@/productForms'
import { sameCode, type Code } from '../codes'
import { readJson } from '../json'
import type { Amount } from '../money'
import { savedAnswers } from '../productForms/saved'
import type { PricedProduct } from '../trial/product'

/** Somebody whom a form has sent, as services give them back: with what was answered, and the premium. */
export interface SavedClient {
  /** 0: the applicant; 1: the applicant as an insured person; otherwise what somebody else is to them. */
  clientType: Code
  sumPrem?: Amount
  policyNo?: string
  /** The product as it was priced for them. */
  riskJson?: string
  [answer: string]: unknown
}

const isApplicant = ({ clientType }: SavedClient) => sameCode(clientType, 0)
const isSelf = ({ clientType }: SavedClient) => sameCode(clientType, 1)

/**
 * The persons of an application: the applicant comes first among the insured. What is missing of the others reads "0";
 * `filler` is what it reads of the applicant.
 */
export function clientAnswers(form: ProductForm, clients: SavedClient[] = [], filler = '0') {
  const applicant = clients.find(isApplicant)
  const self = clients.find(isSelf)
  const others = clients.filter((client) => !isApplicant(client) && !isSelf(client))
  const insured = [...(self ? [self] : []), ...others].map((client) => ({
    answers: savedAnswers(form.insured, client, client === self ? filler : '0'),
    premium: client.sumPrem ?? 0,
    policyNo: client.policyNo,
  }))
  const nobody = { answers: savedAnswers(form.insured, {}), premium: 0, policyNo: '' }
  // Without an applicant the list says nothing yet.
  return {
    applicant: savedAnswers(form.applicant, applicant ?? {}, applicant && filler),
    insured: applicant && insured.length ? insured : [nobody],
  }
}

/** The product as it was sold: what was chosen on its page is the same for everybody. */
export function soldProduct(clients: SavedClient[] = []): Partial<PricedProduct> {
  const priced = clients.find((client) => !isApplicant(client) && client.riskJson)
  try {
    return priced ? (readJson(priced.riskJson!) as Partial<PricedProduct>) : {}
  } catch {
    return {}
  }
}
