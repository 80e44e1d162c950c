import { sameCode, type Code } from '../codes'
import type { Owner } from './quoteForm'

/* Whom a car is insured for: persons or organisations, by what identifies them. */

const isOneOf = (types: string[], idType: Code) => types.some((type) => sameCode(type, idType))

export const isPerson = ({ idType }: Owner) => isOneOf(['1', '2', '99'], idType)

/** An organisation has somebody to be reached at. */
export const hasContact = ({ idType }: Owner) => isOneOf(['21', '24', '25', '30'], idType)

const idCard = /^(\d{15}|\d{17}[\dXx])$/

/** Other documents have numbers of any kind. */
export const isIdNumber = (idType: Code, number: string) => !sameCode(idType, 1) || idCard.test(number)

/** What stands before the number, such as a country's code, doesn't matter. */
export const isMobile = (phone: string) => /1[3-9]\d{9}$/.test(phone)
