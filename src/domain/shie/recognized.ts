import { emptyQuoteForm, type Party, type QuoteForm, type Vehicle } from './quoteForm'
import type { CoverKind } from './settings'
import { isOtherParty, takeCar } from './stillTrue'

/** What was read from photos of a car's licence, of somebody's id card, and of a business licence. */
export interface Recognized {
  carInfo?: Partial<Vehicle>
  ownerInfo?: Partial<Party>
  conformity?: { orgCompanyName?: string; orgCertificateNo?: string; orgAddress?: string; orgJuridicalPerson?: string }
}

/** Whose papers were photographed, by the number that the pages tell one another, and as whom they counted. 1 is the car. */
const parties: Record<string, { part: 'ownerInfo' | 'applicantInfo' | 'insuredInfo'; same?: Sameness }> = {
  0: { part: 'ownerInfo' },
  2: { part: 'ownerInfo' },
  3: { part: 'applicantInfo', same: 'sameToCarOwner' },
  4: { part: 'insuredInfo', same: 'sameToApplicant' },
}
type Sameness = 'sameToCarOwner' | 'sameToApplicant'

/** What couldn't be read leaves in place what was typed. */
export function withoutGaps(values: object = {}) {
  const read = new Map(Object.entries(values))
  // A code that nobody can name doesn't go by the name of the one before.
  return Object.fromEntries([...read].filter(([field, value]) => value || read.get(field.replace(/Label$/, ''))))
}

export function takeRecognized(form: QuoteForm, type: string, recognized: Recognized, kinds?: CoverKind[]) {
  const { carInfo, ownerInfo, conformity } = recognized
  takeCar(form, withoutGaps(carInfo), kinds)
  // Whoever showed a card beside an organisation's licence has come for that.
  const organization = asOrganization(conformity)
  const read = withoutGaps(organization ? { ...conformity, ...organization } : asPerson(ownerInfo))
  if (type in parties && Object.keys(read).length) takeParty(form, type, read)
}

/** Whose papers were photographed is somebody on their own. */
function takeParty(form: QuoteForm, type: string, read: Partial<Party>) {
  const { part, same } = parties[type]
  const isOther = (same && form[same]) || isOtherParty(form[part], read)
  Object.assign(form, { [part]: { ...(isOther ? emptyQuoteForm() : form)[part], ...read } })
  if (same) form[same] = false
}

const asPerson = (read: Partial<Party> = {}) => (read.idCard ? { ...read, idType: '1', idTypeLabel: '身份证' } : read)

const asOrganization = (read: Recognized['conformity'] = {}) =>
  (read.orgCompanyName || read.orgCertificateNo) && {
    name: read.orgCompanyName,
    idType: '30',
    idTypeLabel: '统一社会信用代码',
    idCard: read.orgCertificateNo,
    address: read.orgAddress,
    linkManName: read.orgJuridicalPerson,
  }
