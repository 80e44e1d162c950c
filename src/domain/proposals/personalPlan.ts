import { totalOf, type Bundle, type Entry } from './entries'
import { newPerson, type Person } from './persons'
import type { Persons } from './pricing'
import {
  bookTitle,
  personFaults,
  priceFaults,
  productsOf,
  titleFaults,
  type Book,
  type BookRequest,
  type Faults,
} from './submission'

/** A plan for one insured. */
export interface PersonalPlan<Item extends Entry = Entry> extends Book, Bundle<Item> {
  insured: Person
  /** Keeps its data while it isn't wanted. */
  applicant: Person
  hasApplicant: boolean
}

export const newPersonalPlan = <Item extends Entry>(): PersonalPlan<Item> => ({
  insured: newPerson(),
  applicant: newPerson(),
  hasApplicant: false,
  entries: [],
})

export const personalPlanTitle = (plan: PersonalPlan) => bookTitle(plan, plan.insured, '个人')

export const personsOfPlan = ({ insured, applicant, hasApplicant }: PersonalPlan): Persons => ({
  insured,
  applicant: hasApplicant ? applicant : undefined,
  insuredIsApplicant: !hasApplicant,
})

export const personalPlanFaults = (plan: PersonalPlan): Faults => [
  ...titleFaults(personalPlanTitle(plan)),
  !plan.entries.length && '至少选择一个产品',
  ...personFaults(plan.insured, '被保人'),
  ...(plan.hasApplicant ? personFaults(plan.applicant, '投保人') : []),
  ...priceFaults([plan], (_, entry) => `第${entry}个产品`),
]

export function personalPlanRequest(plan: PersonalPlan): BookRequest {
  const { insured, applicant, hasApplicant, entries } = plan
  const user = {
    insuredName: insured.name,
    insuredBirthday: insured.birthday,
    insuredSex: insured.sex,
    appntName: hasApplicant ? applicant.name : '',
    appntBirthday: hasApplicant ? applicant.birthday : '',
    appntSex: applicant.sex,
    prodInsuranceProspectusProductList: productsOf(entries),
  }
  return {
    type: '1',
    prospectusName: personalPlanTitle(plan),
    premium: totalOf([plan]),
    prodInsuranceProspectusUserList: [user],
  }
}
