import { personsOf, type Application } from '../application/persons'
import { withoutBlanks } from '../application/values'
import { sameCode } from '../codes'

export interface SentApplication {
  /** Empty while the service hasn't named it. */
  id: string
  /** `asked`: no answer has come, and the insurer may have it. `back`: it was taken back, or never went out. */
  state: 'asked' | 'taken' | 'back'
  /** Applicant and insured by name. */
  names?: string
}

/** The applications that went out in one sale, by whom they are for. */
export type SentApplications = Partial<Record<string, SentApplication>>

/** Applicant and insured, told by their id numbers, or by name where they have none. */
export function personsKey(application: Application) {
  const { applicant, insured } = personsOf(application)
  return [applicant, insured].map(({ idNumber, name }) => withoutBlanks(idNumber || name).toUpperCase()).join('/')
}

/** Who keeps them is nobody else, whichever id number was corrected. */
export function namesIn(application: Application) {
  const { applicant, insured } = personsOf(application)
  return `投保人${applicant.name}、被保人${insured.name}`
}

/** Whether the insurer has the application of that id for somebody else. Nobody takes their place. */
export const isOthers = (sent: SentApplications, id: string, persons: string) =>
  id !== '' &&
  Object.entries(sent).some(([whose, one]) => whose !== persons && one?.state !== 'back' && sameCode(one?.id, id))

/** Whether an application has gone from one customer to another in this sale. */
export const hasChangedHands = (sent: SentApplications, id: string) =>
  new Set(Object.values(sent).flatMap((one) => (sameCode(one?.id, id) ? [one?.names] : []))).size > 1

/** The id under which an application goes out: the one that it went out under before, or its own. */
export function idFor(sent: SentApplications, own: string, persons: string) {
  const id = sent[persons]?.id || own
  return isOthers(sent, id, persons) ? '' : id
}
