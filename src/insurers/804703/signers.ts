import { sameCode } from '@/domain/codes'
import { currentSale } from '@/handover'

/**
 * Applicant and insured of the sale under way. They sign one after the other: on a page of the insurer in the app, or
 * on their own phones.
 */
export function currentSigners() {
  const sale = currentSale()
  const applicant = {
    role: '投保人',
    /** Their answers in the application. */
    name: 'appntName',
    idNumber: 'appntIdNo',
    page: sale.appntUrlAX,
    link: sale.appntShareUrl,
    linkSent: sale.appntShearAX,
    signature: sale.AXappentStr,
    /** As what the signature is submitted. */
    documentType: '901',
  }
  const insured: typeof applicant = {
    role: '被保人',
    name: 'insuredName',
    idNumber: 'insuredIdNo',
    page: sale.insuredUrlAX,
    link: sale.insuredShareUrl,
    linkSent: sale.insuredShearAX,
    signature: sale.AXinsuredStr,
    documentType: '902',
  }
  const isInsuredsTurn = () => sameCode(sale.AXsignType.read(), 1)
  /** Whether the insured, too, is to sign, and hasn't begun yet. */
  const insuredFollows = () => insured.page.read() !== ''

  return {
    applicant,
    insured,
    /** Whose turn it is. */
    signer: () => (isInsuredsTurn() ? insured : applicant),
    insuredFollows,
    passToInsured: () => sale.AXsignType.write('1'),
    /** Whose signatures the application needs. */
    needed: () => (isInsuredsTurn() || insuredFollows() ? [applicant, insured] : [applicant]),
  }
}
