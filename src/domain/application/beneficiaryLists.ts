import { insurerRule } from '@/insurers'
import { formIdTypes, formRelations, namedCodes, type Code, type NamedCode } from '../codes'

/* What can be said of a beneficiary. */

const sameAsApplicant: NamedCode = { code: '00', name: '同投保人' }

/** To the insured. The first one: the beneficiary is the applicant. */
export const relationsOf = (insurer: Code) => [
  sameAsApplicant,
  ...(insurerRule(insurer).relations ?? formRelations.slice(1)),
]
export const idTypesOf = (insurer: Code): readonly NamedCode[] => insurerRule(insurer).idTypes ?? formIdTypes
export const nationalitiesOf = (insurer: Code) => insurerRule(insurer).nationalities ?? namedCodes('37 中国')
export const sexes = namedCodes('0 男 | 1 女')
/** Who comes before whom. */
export const orders = namedCodes('1 1 | 2 2 | 3 3 | 4 4 | 5 5 | 6 6')
