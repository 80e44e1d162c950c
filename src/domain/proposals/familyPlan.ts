import { sameCode, type Code } from '../codes'
import { totalOf, type Bundle, type Entry } from './entries'
import { calledByAge, newPerson, otherSex, type Person, type Sex } from './persons'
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

export interface Relation {
  id: Code
  relation: string
}

export interface Member<Item extends Entry = Entry> extends Person, Bundle<Item> {
  key: number
  /** The key of the member who applies for this one. */
  applicant: number
  /** What the member is to the first one; missing for the first one. */
  relation?: Relation
}

/** A plan for a household. The first member stays first. */
export interface FamilyPlan<Item extends Entry = Entry> extends Book {
  members: Member<Item>[]
  /** In the service's order, which tells the sexes. The first one is that of the first member. */
  relations: Relation[]
  /** Counts the members that there ever were. */
  lastKey: number
}

/** The first member is called by their age until the agent knows better. */
export function newFamilyPlan<Item extends Entry>(): FamilyPlan<Item> {
  const person = newPerson()
  const first = { ...person, name: calledByAge(person), key: 1, applicant: 1, entries: [] }
  return { members: [first], relations: [], lastKey: 1 }
}

export const familyPlanTitle = (plan: FamilyPlan) => bookTitle(plan, plan.members[0], '家庭')

export const applicantOf = <Item extends Entry>({ members }: FamilyPlan<Item>, { applicant }: Member) =>
  members.find(({ key }) => key === applicant)!

export const relationName = ({ relation }: Member) => relation?.relation ?? '本人'

export const personsOfMember = (plan: FamilyPlan, member: Member): Persons => ({
  insured: member,
  applicant: applicantOf(plan, member),
  insuredIsApplicant: member.applicant === member.key,
})

/** What the others can be to the first member. */
export const relationsOfOthers = ({ relations }: FamilyPlan) => relations.slice(1)

/** The place of the member's relation: the spouse, then man, woman, man, woman, anybody; further ones are men's. */
const placeOf = (plan: FamilyPlan, { relation }: Member) =>
  relationsOfOthers(plan).findIndex(({ id }) => relation && sameCode(id, relation.id))

/** The sex that goes with the relation, if one does. Who applies for themselves is the first member's spouse. */
function sexOf(plan: FamilyPlan, member: Member): Sex | undefined {
  const place = placeOf(plan, member)
  if (place !== 0) return ([undefined, '男', '女', '男', '女'] as const)[place]
  const spouse = member.applicant === member.key ? plan.members[0] : applicantOf(plan, member)
  return otherSex(spouse.sex)
}

/** Whether the agent says the sex. Elsewhere it follows the relation. */
export const choosesSex = ({ relation }: Member) => !relation || relation.relation === '其他'

/** Lets the sexes of the others follow when a member has changed. Two who apply for one another would never settle. */
function settleSexes(plan: FamilyPlan, changed: Member) {
  for (const member of plan.members.slice(1)) {
    if (member.key === changed.key || applicantOf(plan, member).applicant === member.key) continue
    member.sex = sexOf(plan, member) ?? member.sex
  }
}

export function addMember(plan: FamilyPlan, like: Member) {
  const [first] = plan.members
  const [relation] = relationsOfOthers(plan)
  if (!relation) return
  const key = ++plan.lastKey
  const { birthday } = like
  plan.members.push({ key, name: '', birthday, sex: otherSex(first.sex), applicant: first.key, relation, entries: [] })
}

/** Those for whom the member applied get the first one as their applicant. */
export function removeMember(plan: FamilyPlan, removed: Member) {
  plan.members = plan.members.filter(({ key }) => key !== removed.key)
  for (const member of plan.members) {
    if (member.applicant === removed.key) member.applicant = plan.members[0].key
  }
}

export function changePerson(plan: FamilyPlan, member: Member, change: Partial<Person>) {
  const hasName = member.name !== calledByAge(member)
  Object.assign(member, change)
  if (change.birthday && !hasName) member.name = calledByAge(member)
  if (change.sex) settleSexes(plan, member)
}

export function changeRelation(plan: FamilyPlan, member: Member, relation: Relation) {
  member.relation = relation
  member.sex = sexOf(plan, member) ?? (placeOf(plan, member) > 5 ? '男' : member.sex)
  settleSexes(plan, member)
}

export function changeApplicant(plan: FamilyPlan, member: Member, applicant: Member) {
  member.applicant = applicant.key
  if (placeOf(plan, member) === 0) member.sex = sexOf(plan, member)!
  settleSexes(plan, member)
}

function memberFaults(member: Member, index: number): Faults {
  const place = `成员${index + 1}`
  return [
    ...personFaults(member, `${place}的被保人`, `请输入${place}的被保人姓名`),
    !member.entries.length && `${place}:至少选择一个产品`,
  ]
}

export const familyPlanFaults = (plan: FamilyPlan): Faults => [
  ...titleFaults(familyPlanTitle(plan)),
  ...plan.members.flatMap(memberFaults),
  ...priceFaults(plan.members, (member, entry) => `第${member}个人中第${entry}个产品`),
]

/** The member whom a refusal means: the first one who lacks a name or a product, or else a price. */
export const refusedMember = ({ members }: FamilyPlan) =>
  members.find((member, index) => memberFaults(member, index).some(Boolean)) ??
  members.find(({ entries }) => entries.some(({ tip }) => tip !== ''))

export function familyPlanRequest(plan: FamilyPlan): BookRequest {
  const users = plan.members.map((member) => {
    const applicant = applicantOf(plan, member)
    return {
      insuredName: member.name,
      insuredBirthday: member.birthday,
      insuredSex: member.sex,
      appntName: applicant.name,
      appntBirthday: applicant.birthday,
      appntSex: applicant.sex,
      relationId: member.relation ? member.relation.id : String(plan.relations[0]?.id ?? ''),
      prodInsuranceProspectusProductList: productsOf(member.entries),
    }
  })
  return {
    type: '2',
    prospectusName: familyPlanTitle(plan),
    premium: totalOf(plan.members),
    prodInsuranceProspectusUserList: users,
  }
}
