import type { Code } from '../codes'
import type { QuoteForm } from './quoteForm'
import { labelIn, type DictionaryRow } from './settings'

/** In which list of the dictionary the codes of a field stand. */
export const categories = {
  ownershipAttribute: 4,
  isTrans: 16,
  idType: 2,
  linkManCertificateTypeCode: 2,
  energyType: 8,
  vehicleClassCode: 6,
  usageAttribute: 5,
  vehicleStyleCode: 7,
  licenseColorCode: 9,
  plateTypeCode: 3,
}

/** Names the codes of all records in the form anew: an earlier order may bring them without a name, or with another one. */
export function nameCodes(form: QuoteForm, dictionary: DictionaryRow[]) {
  for (const part of [form.carInfo, form.ownerInfo, form.applicantInfo, form.insuredInfo]) {
    const record = part as unknown as Record<string, Code>
    for (const [field, category] of Object.entries(categories)) {
      if (field in record) record[`${field}Label`] = labelIn(dictionary, category, record[field])
    }
  }
}
