import { sameCode } from '../codes'
import { parseList } from '../json'
import type { InsureItem } from './items'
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
  /** False where the id doesn't expire. */
  showIdExp?: boolean
  /** Whether the personal rows are shown: not for the applicant. */
  hOw?: 'show' | 'hide'
}

let counter = 0

/** The form's own key of an entry. */
export const entryId = () => `module_${Math.floor(Date.now() / 1000) * 1000}${counter++}`

/** What an application is submitted with; the address is its coded side. */
const submittedFields = [
  ...['birthday', 'enrichJob', 'grede', 'idExpDate', 'idStartDate', 'idNo', 'idType', 'lot', 'nationality', 'name'],
  ...['relaToInsured', 'sex', 'phone', 'zipCode', 'area', 'contactAddress'],
]
const shownTexts = ['sexP', 'idTypeP', 'relaToInsuredP', 'enrichJobP', 'nationalityP']

export function submittedBeneficiaries(entries: Beneficiary[]) {
  const coded = entries.map((entry) => ({ ...entry, contactAddress: entry.addressP ?? '' }))
  return JSON.stringify(coded, submittedFields)
}

/** As the agent leaves them, for the service to keep. */
export const draftBeneficiaries = (entries: Beneficiary[]) =>
  JSON.stringify(entries, (key, value) => (shownTexts.includes(key) ? undefined : value))

/** Reads both shapes: only a draft tells the coded address beside the shown one. */
function restore(entry: Beneficiary): Beneficiary {
  if (!entry.relaToInsured) return entry
  const { addressP, contactAddress, enrichJob } = entry
  const address = addressP || contactAddress || ''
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
    addressP: address,
    contactAddress: pathNames(address),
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
