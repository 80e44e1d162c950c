import type { Code } from '../codes'
import { nameOfCode } from '../codes'
import { insureTypes } from './customer'

/** What somebody of a family is covered for. */
export interface MemberCover {
  id: string
  customerName: string
  customerSex?: Code
  /** What they are to the customer, in words. */
  customerFamilyRole?: string
  /** In yuan a year. */
  sumPrem?: number | string
  /** By the kinds of cover. */
  insureList?: { insureType: Code; sumPrem?: number | string; sumAmount?: number | string }[]
}

/** The customer comes first. */
export const inOrder = (members: MemberCover[], customerId: string) =>
  [...members].sort((a, b) => Number(b.id === customerId) - Number(a.id === customerId))

/** The kinds of cover that a member lacks; who has them all can have more of each. */
export function missingTypes({ insureList = [] }: MemberCover) {
  const missing = insureTypes.filter(({ code }) =>
    insureList.some(({ insureType, sumPrem }) => String(insureType) === code && !Number(sumPrem)),
  )
  return (missing.length ? missing : insureTypes).map(({ code }) => code)
}

export const premiumSlices = (members: MemberCover[]) =>
  members.map(({ customerName, customerFamilyRole = customerName, sumPrem }) => {
    const value = Number(sumPrem) || 0
    return { name: `${customerFamilyRole}(${value}元)`, value }
  })

/** The amounts covered, by kind and member. */
export function amountColumns(members: MemberCover[], [first] = members) {
  return {
    categories: (first?.insureList ?? []).map(({ insureType }) =>
      nameOfCode(insureTypes, insureType, String(insureType)),
    ),
    series: members.map(({ customerName, customerFamilyRole = customerName, insureList = [] }) => {
      return { name: customerFamilyRole, values: insureList.map(({ sumAmount }) => Number(sumAmount) || 0) }
    }),
  }
}

export const amountText = (amount: number) => (amount > 100_000 ? `${Math.round(amount / 10_000)}万元` : `${amount}元`)
