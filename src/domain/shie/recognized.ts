import { emptyParty, type Party, type QuoteForm, type Vehicle } from './quoteForm'

/** What was read from photos of a car's licence, of somebody's id card, and of a business licence. */
export interface Recognized {
  carInfo?: Partial<Vehicle>
  ownerInfo?: Partial<Party>
  conformity?: { orgCompanyName?: string; orgCertificateNo?: string; orgAddress?: string; orgJuridicalPerson?: string }
}

/** Whose papers were photographed, by the number that the pages tell one another. 1 is the car. */
export const parties: Record<string, 'ownerInfo' | 'applicantInfo' | 'insuredInfo'> = {
  0: 'ownerInfo',
  2: 'ownerInfo',
  3: 'applicantInfo',
  4: 'insuredInfo',
}

/** Who could be the same as the person before. */
export const sameness: Record<string, 'sameToCarOwner' | 'sameToApplicant'> = {
  3: 'sameToCarOwner',
  4: 'sameToApplicant',
}

/** What couldn't be read leaves in place what was typed. */
export const withoutGaps = (values: object = {}) =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value))

export function takeRecognized(form: QuoteForm, type: string, { carInfo, ownerInfo, conformity }: Recognized) {
  const isOtherCar = carInfo?.frameNo && carInfo.frameNo !== form.carInfo.frameNo
  Object.assign(form.carInfo, withoutGaps(carInfo))
  // The model of the car before isn't that of another one.
  if (isOtherCar) Object.assign(form.carInfo, { defaultModelCode: '', carPrice: '' })
  if (!(type in parties)) return
  const party = form[parties[type]]
  const read = withoutGaps({ ...ownerInfo, ...conformity })
  // Whose papers were photographed is somebody on their own. Without a photo the page gives back what it was given.
  const isNew = Object.entries(read).some(([field, value]) => party[field as keyof typeof party] !== value)
  if (isNew && form[sameness[type]]) {
    form[sameness[type]] = false
    // What the form kept there unseen is of the person before.
    Object.assign(party, emptyParty())
  }
  Object.assign(party, read)
  if (!conformity?.orgCompanyName) return
  const company = {
    name: conformity.orgCompanyName,
    idType: '30',
    idTypeLabel: '统一社会信用代码',
    idCard: conformity.orgCertificateNo,
    address: conformity.orgAddress,
    linkManName: conformity.orgJuridicalPerson,
  }
  Object.assign(party, withoutGaps(company))
}
