import { sameCode } from '../codes'
import { parseList, type InsureItem } from './items'
import { codeOf, nameOf, pathNames } from './values'

/** A person named to receive the benefit. What ends in "P" is the shown side of a choice or the coded side of a path. */
export interface Beneficiary {
  id: string
  name?: string
  relaToInsured?: string
  relaToInsuredP?: string
  sex?: string
  sexP?: string
  birthday?: string
  idType?: string
  idTypeP?: string
  idNo?: string
  idStartDate?: string
  idExpDate?: string
  nationality?: string
  nationalityP?: string
  phone?: string
  zipCode?: string
  area?: string
  address?: string
  addressP?: string
  contactAddress?: string
  enrichJob?: string
  enrichJobP?: string
  /** The order, from 1. */
  grede?: string | number
  /** The share in percent. */
  lot?: string | number
  isWarn?: boolean
  /** Whether the personal rows are shown: not for the applicant. */
  hOw?: 'show' | 'hide'
}

let counter = 0

/** The form's own key of an entry. */
export const entryId = () => `module_${Math.floor(Date.now() / 1000) * 1000}${counter++}`

function restore(entry: Beneficiary): Beneficiary {
  if (!entry.relaToInsured) return entry
  const { contactAddress = '', enrichJob } = entry
  return {
    ...entry,
    id: entryId(),
    relaToInsuredP: nameOf(entry.relaToInsured),
    idTypeP: nameOf(entry.idType),
    nationalityP: nameOf(entry.nationality),
    sexP: nameOf(entry.sex),
    // The detailed address is to be entered again.
    area: '',
    address: '',
    addressP: entry.addressP ?? contactAddress,
    contactAddress: pathNames(contactAddress),
    ...(enrichJob && { enrichJobP: pathNames(enrichJob) }),
    ...(!sameCode(codeOf(entry.relaToInsured), '00') && { hOw: 'show' as const }),
  }
}

/** Reads the saved beneficiaries of the field; without any, or any that can be read, the law decides. */
export function restoreBeneficiaries(item: InsureItem) {
  item.beneficiaryList = parseList<Beneficiary>(item.subValue).map(restore)
  const named = item.beneficiaryList.length > 0
  item.defValue = named ? '指定受益人' : '法定受益人'
  if (!named && item.subValue) item.subValue = '[]'
}
