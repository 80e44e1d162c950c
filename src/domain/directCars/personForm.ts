import { isMobileNumber } from '../checks'
import { namedCodes, sameCode } from '../codes'
import { birthdayIn, isMansNumber, isRightIdNumber } from '../idNumber'
import { fieldsOf, personIn, type PersonNeeds, type SamePersons } from './persons'
import type { Person, PersonPrefix, Persons } from './quote'

/* The persons of a quote as the agent enters them: what is asked of whom, who is a copy of whom, and what is wrong. */

export interface Party {
  prefix: PersonPrefix
  name: string
}

const owner: Party = { prefix: 'owner', name: '车主' }
const insured: Party = { prefix: 'holder', name: '被保人' }
const applicant: Party = { prefix: 'insured', name: '投保人' }
export const parties = [owner, insured, applicant]

/** What identifies a person, and an organisation. */
export const partyKinds = namedCodes('1 个人信息 | 9 对公信息')

export const fieldOf = <Field extends keyof Person>(prefix: PersonPrefix, field: Field) => `${prefix}${field}` as const

export const isOrganisation = (persons: Persons, prefix: PersonPrefix) =>
  sameCode(persons[fieldOf(prefix, 'IdType')], partyKinds[1].code)

interface Asked {
  field: keyof Persons
  caption: string
}

const ofOrganisations = namedCodes(`
  Name 名称
  IdCard 统一社会信用代码
  Legal 法人
  Phone 手机号
  Email 邮箱
  Native 经营场所
  Address 详细地址
  Area 省市县
`)
const ofPersons = namedCodes(`
  Name 姓名
  IdCard 证件号
  Sex 性别
  Birthday 出生日期
  Phone 手机号
  CardStartDate 证件有效起期
  CardEndDate 证件有效止期
  Email 邮箱
  Address 详细地址
  Area 省市县
  Native 籍贯
`)
const nation = namedCodes('Nation 民族 | Office 发证机关')
const postCode = namedCodes('PostCode 邮编')

/** No answer to any of them. */
const unasked: Partial<Person> = Object.fromEntries(
  [...ofOrganisations, ...ofPersons, ...nation, ...postCode].map(({ code }) => [code, undefined]),
)

/** What an insurer wants to know of one of them, in the order in which it is asked for. */
function fieldsAsked(persons: Persons, prefix: PersonPrefix, { withoutNation, asksPostCode }: PersonNeeds) {
  const rows = isOrganisation(persons, prefix)
    ? ofOrganisations
    : [...ofPersons, ...(withoutNation ? [] : nation), ...(asksPostCode ? postCode : [])]
  return rows.map(({ code, name }) => ({ field: code as keyof Person, caption: name }))
}

/** Whether it has to be told what the applicant, whoever that is, is to the insured. */
export const asksRelation = (persons: Persons, { asksRelation }: PersonNeeds, same: SamePersons) =>
  Boolean(asksRelation) &&
  !same.insuredIsOwner &&
  !isOrganisation(persons, (same.applicantIsInsured ? insured : applicant).prefix)

/** Takes nothing over to whoever is named next but what they are. */
export function forget(persons: Persons, prefix: PersonPrefix) {
  for (const field in personIn(persons, prefix)) {
    if (field !== 'IdType') delete persons[fieldOf(prefix, field as keyof Person)]
  }
}

/** All three, of whom some are another one: each with what is asked of them, whatever was entered there before. */
export function withCopies(persons: Persons, needs: PersonNeeds, same: SamePersons): Persons {
  const insuredAs = same.insuredIsOwner ? owner : insured
  const applicantAs = same.applicantIsInsured ? insuredAs : applicant
  const told = [owner, insuredAs, applicantAs].map(({ prefix }, place) => {
    const answers = fieldsAsked(persons, prefix, needs).map(({ field }) => [field, persons[fieldOf(prefix, field)]])
    const IdType = persons[fieldOf(prefix, 'IdType')]
    return fieldsOf({ ...unasked, ...Object.fromEntries(answers), IdType }, parties[place].prefix)
  })
  const nature = !isOrganisation(persons, 'owner') && { unitNature: undefined, unitName: undefined }
  const isCompany = isOrganisation(persons, applicantAs.prefix)
  const relation = needs.asksRelation && isCompany && { relationWithHolder: undefined }
  return Object.assign({ ...persons, ...nature, ...relation }, ...told)
}

function asked(persons: Persons, needs: PersonNeeds, same: SamePersons): Asked[] {
  const fields = parties.flatMap(({ prefix, name }) => [
    ...fieldsAsked(persons, prefix, needs).map(({ field, caption }) => ({
      field: fieldOf(prefix, field),
      caption: name + (prefix === 'owner' ? caption.replace('有效起期', '有效期起期') : caption),
    })),
    ...(prefix === 'owner' && needs.requiresUnitNature && isOrganisation(persons, prefix)
      ? [{ field: 'unitNature' as const, caption: '单位性质' }]
      : []),
  ])
  const relation: Asked = { field: 'relationWithHolder', caption: '与被保人关系' }
  return asksRelation(persons, needs, same) ? [...fields, relation] : fields
}

export const idNumber = /^[1-9]\d{5}(18|19|20)\d{2}(0[1-9]|1[0-2])([0-2][1-9]|10|20|30|31)\d{3}[\dXx]$/

/** Capitals are refused. */
export function isEmail(text: string) {
  const [name, domain = '', ...more] = text.split('@')
  const labels = domain.split('.')
  const last = labels.pop()!
  return (
    more.length === 0 &&
    /^[a-z\d]([a-z\d._-]*[a-z\d])?$/.test(name) &&
    /^[a-z\d]+$/.test(last) &&
    labels.length > 0 &&
    labels.length < 64 &&
    labels.every((label) => /^[a-z\d][a-z\d-]*[a-z\d]$/.test(label))
  )
}

/** Whether the persons aren't complete without this answer. */
export const isNeeded = (answer: keyof Persons, persons: Persons, needs: PersonNeeds, same: SamePersons) =>
  asked(persons, needs, same).some(({ field }) => field === answer)

/** What is wrong with the persons, each of them told in full, and the answer in which it is. */
export function personsFault(
  persons: Persons,
  needs: PersonNeeds,
  same: SamePersons,
): { text: string; at: keyof Persons } | undefined {
  for (const { field, caption } of asked(persons, needs, same)) {
    const value = String(persons[field] ?? '')
    if (!value) return { text: `请输入${caption}`, at: field }
    if (field.endsWith('Phone') && !isMobileNumber(value)) return { text: `${caption}格式不正确`, at: field }
  }
  const valueOf = (prefix: PersonPrefix, field: keyof Person) => String(persons[fieldOf(prefix, field)])
  // A copy has no lines of its own: what is wrong is told of the original.
  const numbered = same.applicantIsInsured ? [owner, insured] : [owner, applicant, insured]
  const wrongId = numbered.find(
    ({ prefix }) => !isOrganisation(persons, prefix) && !idNumber.test(valueOf(prefix, 'IdCard')),
  )
  if (wrongId) return { text: `${wrongId.name}证件号码格式不正确`, at: fieldOf(wrongId.prefix, 'IdCard') }
  const wrongEmail = parties.find(({ prefix }) => !isEmail(valueOf(prefix, 'Email')))
  if (wrongEmail) return { text: `${wrongEmail.name}邮箱格式不正确`, at: fieldOf(wrongEmail.prefix, 'Email') }
}

/** What a right id number tells besides. */
export function enterIdNumber(persons: Persons, prefix: PersonPrefix, number: string) {
  Object.assign(persons, { [fieldOf(prefix, 'IdCard')]: number })
  if (isOrganisation(persons, prefix) || !isRightIdNumber(number)) return
  const sex = isMansNumber(number) ? '男' : '女'
  Object.assign(persons, { [fieldOf(prefix, 'Birthday')]: birthdayIn(number), [fieldOf(prefix, 'Sex')]: sex })
}
