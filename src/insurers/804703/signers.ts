import { sameCode } from '@/domain/codes'
import { sale } from '@/handover'

/** Applicant and insured sign one after the other: on a page of the insurer in the app, or on their own phones. */
export const applicant = {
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
export const insured: typeof applicant = {
  role: '被保人',
  name: 'insuredName',
  idNumber: 'insuredIdNo',
  page: sale.insuredUrlAX,
  link: sale.insuredShareUrl,
  linkSent: sale.insuredShearAX,
  signature: sale.AXinsuredStr,
  documentType: '902',
}

/** Whose turn it is. */
export const signer = () => (sameCode(sale.AXsignType.read(), 1) ? insured : applicant)

/** Whether the insured, too, is to sign, and hasn't begun yet. */
export const insuredFollows = () => insured.page.read() !== ''

export const passToInsured = () => sale.AXsignType.write('1')
