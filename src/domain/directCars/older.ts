import { isMobileNumber } from '../checks'
import { ethnicGroups, namedCodes } from '../codes'
import { addYears } from '../date'
import { fieldOf, idNumber, isEmail, parties } from './personForm'
import { fieldsOf, personIn, type SamePersons } from './persons'
import type { DirectQuote, Person, PersonPrefix, Persons } from './quote'
import { stepAfter, type NextStep, type Verdict } from './underwriting'

/* The older pages between an offer and its payment: the persons, then the address to which the policy is sent. */

/** What an insurer wants otherwise on these pages. */
export interface OlderRoad {
  /** The persons' id cards have to be told in full. */
  asksIdCard?: boolean
  /** The policy is made with its payment, to which this is handed on besides. Otherwise it is made before. */
  payment?: Partial<DirectQuote>
  /** What follows once an offer with its address was underwritten. */
  next?: (verdict: Verdict, quote: DirectQuote) => NextStep
}

export const stepOf = ({ next }: OlderRoad, quote: DirectQuote, verdict?: Verdict) =>
  verdict && next ? next(verdict, quote) : stepAfter(verdict)

export const idTypes = namedCodes(`
  1 身份证
  2 组织机构代码证
  5 港澳居民来往内地通行证
  9 营业执照（社会统一信用代码）
  14 港澳身份证
`)

/** How long an id card is valid, in years. */
export const periods = namedCodes('5 5年 | 10 10年 | 20 20年 | 长期 长期')

/** The persons, and how long their id cards are valid. */
export type OlderPersons = Persons & Partial<Record<`${PersonPrefix}Period`, string>>

const usualNation = ethnicGroups[0]

/** The persons as the form begins with them. */
export function openPersons(persons: Persons, { asksIdCard }: OlderRoad): OlderPersons {
  if (!asksIdCard) return { ...persons }
  const nations = parties.map(({ prefix }) => [fieldOf(prefix, 'Nation'), persons[fieldOf(prefix, 'Nation')]])
  return { ...persons, ...Object.fromEntries(nations.map(([field, nation]) => [field, nation || usualNation])) }
}

/** All three, of whom some are another one: with all that is known of that one. */
export function copied(persons: OlderPersons, { insuredIsOwner, applicantIsInsured }: SamePersons): OlderPersons {
  const copy = (all: OlderPersons, from: PersonPrefix, to: PersonPrefix): OlderPersons => {
    const others = Object.entries(all).filter(([field]) => !field.startsWith(to))
    return { ...Object.fromEntries(others), ...fieldsOf(personIn(all, from), to) }
  }
  const insured = insuredIsOwner ? copy(persons, 'owner', 'holder') : persons
  return applicantIsInsured ? copy(insured, 'holder', 'insured') : insured
}

/** The persons as the service keeps them: with the day on which their id cards end. */
export function closePersons(persons: OlderPersons): Persons {
  const closed: OlderPersons = { ...persons }
  for (const { prefix } of parties) {
    const period = closed[`${prefix}Period`]
    delete closed[`${prefix}Period`]
    if (!period) continue
    const start = closed[fieldOf(prefix, 'CardStartDate')]!
    closed[fieldOf(prefix, 'CardEndDate')] = period === '长期' ? '9999-12-01' : addYears(start, Number(period))
  }
  return closed
}

type Check = [prefix: PersonPrefix, field: keyof Person | 'Period', fault: string]

const [owner, insured, applicant] = parties

const identity = ({ prefix, name }: typeof owner, nameFault = name + '有误'): Check[] => [
  [prefix, 'Name', nameFault],
  [prefix, 'IdCard', name + '证件号有误'],
  [prefix, 'IdType', name + '证件类型有误'],
  [prefix, 'Phone', name + '手机号有误'],
]
const address = ({ prefix, name }: typeof owner): Check => [prefix, 'Address', name + '居住地址为空']

const ofIdCard = namedCodes(`
  Nation 民族
  Office 发证机关
  CardStartDate 证件有效期开始时间
  Period 证件有效区间
  Email 邮箱
  Native 籍贯
`)

const usualChecks: Check[] = [
  ...identity(owner, '车主姓名为空'),
  ...[owner, applicant, insured].map(address),
  ...identity(applicant),
  ...identity(insured),
]
const idCardChecks: Check[] = parties.flatMap(({ prefix, name }) =>
  ofIdCard.map(({ code, name: caption }): Check => [prefix, code as Check[1], `${name}${caption}为空`]),
)

const isRight: Partial<Record<Check[1], (text: string) => boolean>> = {
  IdCard: (text) => idNumber.test(text),
  Phone: isMobileNumber,
}

/** What is wrong with the persons, after some were made copies of others. */
export function olderFault(persons: OlderPersons, { asksIdCard }: OlderRoad) {
  const valueOf = (prefix: PersonPrefix, field: Check[1]) => String(persons[`${prefix}${field}`] ?? '')
  const missing = [...usualChecks, ...(asksIdCard ? idCardChecks : [])].find(([prefix, field]) => {
    const text = valueOf(prefix, field)
    return !text || isRight[field]?.(text) === false
  })
  if (missing) return missing[2]
  const wrong = asksIdCard && parties.find(({ prefix }) => !isEmail(valueOf(prefix, 'Email')))
  if (wrong) return `${wrong.name}邮箱格式不正确`
}
