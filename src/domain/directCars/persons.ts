import { namedCodes, type NamedCode } from '../codes'
import type { Person, PersonPrefix, Persons } from './quote'

/** Who is the same: the insured and the owner, the applicant and the insured. */
export interface SamePersons {
  insuredIsOwner: boolean
  applicantIsInsured: boolean
}

/** What an insurer asks of the persons otherwise. */
export interface PersonNeeds {
  asksPostCode?: boolean
  /** Neither the ethnic group nor who issued the id card. */
  withoutNation?: boolean
  /** What the applicant is to the insured, and what there is to choose if not the service's dictionary. */
  asksRelation?: boolean
  relations?: readonly NamedCode[]
  /** The nature of an organisation that owns the car has to be told. */
  requiresUnitNature?: boolean
  /** On paper or electronic, chosen before the offer is underwritten. */
  asksPolicyType?: boolean
  /** The persons are entered only once there is a price, when the others' are merely confirmed. */
  entersLate?: boolean
  /** What is sent besides, from who is the same. */
  related?: (same: SamePersons) => Partial<Persons>
}

export const familyRelations = namedCodes('1 本人 | 2 配偶 | 3 父母 | 4 子女 | 5 祖父母 | 6 孙子女 | 7 其他')

/** One person of a quote, without the prefix that tells whose the fields are. */
export function personIn(persons: Persons, prefix: PersonPrefix): Partial<Person> {
  const fields = Object.entries(persons).filter(([key]) => key.startsWith(prefix))
  return Object.fromEntries(fields.map(([key, value]) => [key.slice(prefix.length), value]))
}

/** The fields of a person as a quote keeps them. */
export const fieldsOf = (person: Partial<Person>, prefix: PersonPrefix): Persons =>
  Object.fromEntries(Object.entries(person).map(([key, value]) => [prefix + key, value]))

/** What is known besides the persons, what they are, and what they are to one another. */
export const withoutPersons = (known: Persons): Persons =>
  Object.fromEntries(Object.entries(known).filter(([field]) => !/^(owner|holder|insured|unit|relation)/.test(field)))

/** Who is the same in persons that were entered before: whoever has no answer that differs. */
export function sameIn(persons: Persons): SamePersons {
  const isCopy = (prefix: PersonPrefix, from: PersonPrefix) => {
    const original: Record<string, unknown> = personIn(persons, from)
    return Object.entries(personIn(persons, prefix)).every(
      ([field, value]) => !value || String(value) === String(original[field] ?? ''),
    )
  }
  return { insuredIsOwner: isCopy('holder', 'owner'), applicantIsInsured: isCopy('insured', 'holder') }
}

/** The codes of province, city and district, as far as they are told. */
export const areaCodes = (area = '') => area.split('-').map((level) => level.split(':')[1] ?? '')
