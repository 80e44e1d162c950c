import type { Bundle, Entry } from './entries'
import { newPerson, type Person } from './persons'
import type { Persons } from './pricing'
import { bookTitle, priceFaults, productsOf, titleFaults, type Book, type BookRequest, type Faults } from './submission'

export const fewestSchemes = 2
export const mostSchemes = 6

/** Several schemes for the same two persons. */
export interface Comparison<Item extends Entry = Entry> extends Book {
  insured: Person
  applicant: Person
  schemes: Bundle<Item>[]
}

export const newComparison = <Item extends Entry>(): Comparison<Item> => ({
  insured: newPerson(),
  applicant: newPerson(),
  schemes: [{ entries: [] }, { entries: [] }],
})

export const comparisonTitle = (comparison: Comparison) => bookTitle(comparison, comparison.insured, '分析')

export const personsOfComparison = ({ insured, applicant }: Comparison): Persons => ({
  insured,
  applicant,
  insuredIsApplicant: false,
})

export const comparisonFaults = (comparison: Comparison): Faults => [
  ...titleFaults(comparisonTitle(comparison), '计划书名称只能有汉字、大小英文、下划线、:、：组成'),
  ...comparison.schemes.map(({ entries }, index) => !entries.length && `方案${index + 1}最少选择一个产品`),
  ...priceFaults(comparison.schemes, (scheme, entry) => `第${scheme}个方案中第${entry}个产品`),
]

export function comparisonRequest(comparison: Comparison): BookRequest {
  const { insured, applicant, schemes } = comparison
  const users = schemes.map(({ entries }) => ({
    insuredBirthday: insured.birthday,
    insuredSex: insured.sex,
    appntBirthday: applicant.birthday,
    appntSex: applicant.sex,
    prodInsuranceProspectusProductList: productsOf(entries),
  }))
  const title = comparisonTitle(comparison)
  return { type: '3', prospectusName: title, premium: '', prodInsuranceProspectusUserList: users }
}
