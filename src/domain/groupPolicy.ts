import { pathNames } from './application/values'
import { fact, type Fact } from './facts/fact'
import { birthdayIn, isMansNumber, idNumberInFull, isRightIdNumber } from './idNumber'
import type { Amount } from './money'
import type { FormApplication } from './productForms/application'
import { rowAt, type Fault } from './productForms/checks'

/** The product by which companies insure their staff. */
export const groupProduct = '8b8323d7ce6342d98288e6cd1194c9ac'

/** A company's policy. */
export interface GroupPolicy {
  applicant?: Record<string, string | undefined>
  startDate?: string
  insuredList?: StaffEntry[]
}

/** Somebody on the staff. What else the service tells of them goes back to it as it came. */
export interface StaffEntry {
  contactName?: string
  contactCerNo?: string
  planName?: string
  /** With the codes of all its levels. */
  occupation?: string
  premium?: Amount
  amount?: Amount
  [further: string]: unknown
}

/** Stands in the place of what the policy doesn't tell. */
export const filler = '0'

export function applicantFacts({ applicant }: GroupPolicy): Fact[] {
  const { name, certiNo, phone, contactName, contactCerNo } = applicant ?? {}
  return [
    fact('企业名称', name || filler),
    fact('统一社会信用代码', certiNo || filler),
    fact('手机号码', phone || filler, phone ? 'phone' : undefined),
    fact('联系人姓名', contactName || filler),
    fact('联系人身份证件号', contactCerNo || filler),
  ]
}

const premiumFact = ({ premium }: StaffEntry) => fact('保费', `${premium || 0}元`, 'price')

export const staffFacts = (entry: StaffEntry): Fact[] => [
  fact('方案', entry.planName || filler),
  fact('姓名', entry.contactName || filler),
  fact('身份证件号', entry.contactCerNo || filler),
  fact('职业', pathNames(entry.occupation ?? '')),
  premiumFact(entry),
]

/** A place on the staff that somebody else can take. */
export interface Place {
  /** Who has it. */
  entry: StaffEntry
  /** What stands there now. */
  contactName: string
  contactCerNo: string
}

export const placeOf = (entry: StaffEntry): Place => ({
  entry,
  contactName: entry.contactName ?? '',
  contactCerNo: entry.contactCerNo ?? '',
})

type Numbered = Pick<StaffEntry, 'contactCerNo'>

export const isSamePerson = (one: Numbered, other: Numbered) =>
  idNumberInFull(one.contactCerNo ?? '') === idNumberInFull(other.contactCerNo ?? '')

/** Only another id number makes another person. */
export const isReplaced = (place: Place) => !isSamePerson(place, place.entry)

/** Somebody who joins: their position among all, from 0, and their row on screen. */
interface Joining extends Numbered {
  position: number
  row: number
}

export const joiningBy = ({ insured, insuredBefore = 0 }: FormApplication): Joining[] =>
  insured.map(({ id, answers: { contactCerNo } }, index) => ({
    contactCerNo,
    position: insuredBefore + index,
    row: id,
  }))

/** Whoever joins can't be insured already, nor join twice: the company would pay for them twice. */
export function repeatFault(joining: Joining[], insured: Numbered[]): Fault | undefined {
  const known = [...insured]
  for (const person of joining) {
    const text = `第${person.position + 1}个被保人的身份证件号与其他被保人重复`
    if (known.some((other) => isSamePerson(person, other))) return { text, at: rowAt(person.row, 'contactCerNo') }
    known.push(person)
  }
}

export const hasWrongNumber = (place: Place) =>
  isReplaced(place) && place.contactCerNo !== '' && !isRightIdNumber(place.contactCerNo)

/** What the policy itself doesn't tell may stay empty, but whoever joins needs a name and an occupation. */
function placeFault(place: Place, position: number): Fault | undefined {
  const { entry, contactName, contactCerNo } = place
  const whose = `第${position + 1}个被保人的`
  const at = (key: string) => rowAt(position, key)
  if (!contactName && (entry.contactName || isReplaced(place)))
    return { text: `请将${whose}姓名填写`, at: at('contactName') }
  if (!contactCerNo && entry.contactCerNo) return { text: `请将${whose}身份证件号填写`, at: at('contactCerNo') }
  if (hasWrongNumber(place)) return { text: `${whose}身份证件号格式不正确`, at: at('contactCerNo') }
  if (!entry.occupation && isReplaced(place)) return { text: `请将${whose}职业填写`, at: at('entry') }
}

/** Why the staff can't be changed so. */
export function replacementFault(places: Place[]): Fault | undefined {
  const joining = places.flatMap((place, position) => (isReplaced(place) ? { ...place, position, row: position } : []))
  if (!joining.length) return { text: '请最少修改一位员工的身份证号!' }
  for (const [position, place] of places.entries()) {
    const fault = placeFault(place, position)
    if (fault) return fault
  }
  // Whoever leaves a place can take another one.
  return repeatFault(
    joining,
    places.filter((place) => !isReplaced(place)),
  )
}

/** Who leaves, each followed by who takes over their plan and occupation. */
export const replacements = (places: Place[]): StaffEntry[] =>
  places.filter(isReplaced).flatMap(({ entry, contactName, contactCerNo }) => [
    { ...entry, batchFlag: 'D' },
    {
      ...entry,
      contactName,
      contactCerNo,
      birthday: birthdayIn(contactCerNo),
      sex: isMansNumber(contactCerNo) ? '1' : '2',
      batchFlag: 'A',
    },
  ])
