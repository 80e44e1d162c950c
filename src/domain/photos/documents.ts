import type { Beneficiary } from '../application/beneficiaries'
import { codeOf } from '../application/values'
import { parseList } from '../json'
import type { PhotoSlot } from './slot'

/** An answer of the application. */
export interface Answer {
  label: string
  moduleName: string
  value: string
}

/** What a list of documents goes by, beside the answers. */
export interface DocumentRules {
  /** Id types of permits, which have two sides as id cards do. */
  permits: string[]
  /** What a beneficiary can be to the insured without having to prove who they are. */
  knownRelations?: string[]
  /** The number of every document of a beneficiary, where it doesn't follow from what it is. */
  beneficiaryCard?: string
}

const idCard = '0'
const permit = '14'
const applicantHimself = '00'

export const answerTo = (answers: Answer[], key: string) => answers.find(({ label }) => label === key)?.value ?? ''

export const beneficiariesOf = (answers: Answer[]) =>
  parseList<Beneficiary>(answers.findLast(({ moduleName }) => moduleName === '受益人信息')?.value)

/** Both sides of a card, in the order of their numbers. */
const cardSides = (person: string, isPermit: boolean, [front, back]: string[]): PhotoSlot[] => {
  const card = person + (isPermit ? '港澳台证件' : '身份证')
  return [
    { type: front, name: `${card}正面照`, cardType: isPermit ? permit : idCard, needed: true },
    { type: back, name: `${card}反面照`, cardType: isPermit ? permit : '2', needed: true },
  ]
}

/** A person's documents: both sides of a card, and one photo of whatever else it may be. */
function personSlots(
  person: string,
  numbers: string[],
  idType: string,
  { permits }: DocumentRules,
  takesCard: boolean,
) {
  const isPermit = permits.includes(idType)
  const hasCard = takesCard || isPermit || idType === idCard
  const sides = cardSides(person, isPermit, numbers)
  const other = { type: numbers[2], name: `${person}证件正面照`, needed: !hasCard, cardType: hasCard ? '' : idType }
  return [...sides.map((side) => (hasCard ? side : { ...side, needed: false, cardType: '' })), other]
}

/** Numbered by their places in the list, whoever needs no photo included. */
function beneficiarySlots(answers: Answer[], rules: DocumentRules): PhotoSlot[] {
  return beneficiariesOf(answers).flatMap((entry, place) => {
    const relation = codeOf(entry.relaToInsured)
    if (rules.knownRelations?.includes(relation)) return []
    const isApplicant = relation === applicantHimself
    const ownIdType = codeOf(entry.idType)
    const idType = isApplicant ? codeOf(answerTo(answers, 'appntIdType')) : ownIdType
    const person = `受益人${isApplicant ? answerTo(answers, 'appntName') : (entry.name ?? '')}`
    const numbers = [`12${place}`, `13${place}`]
    const isPermit = rules.permits.includes(idType)
    const slots =
      isPermit || idType === idCard
        ? cardSides(person, isPermit, numbers)
        : [{ type: numbers[0], name: `${person}证件正面照`, cardType: ownIdType, needed: true }]
    return slots.map((slot) => ({ ...slot, cardType: rules.beneficiaryCard ?? slot.cardType }))
  })
}

/** The photos of insured persons, which aren't needed where the applicant is insured. */
export const insuredTypes = ['3', '4', '11']

/** Whether the insured was said to be somebody else before the answer with that key, or at all. */
export function isOther(answers: Answer[], before?: string) {
  const end = answers.findIndex(({ label }) => label === before)
  const earlier = end < 0 ? answers : answers.slice(0, end)
  return earlier.some(({ label, value }) => label === 'relaToAppnt' && codeOf(value) !== applicantHimself)
}

/**
 * The photos of documents: those that the product wants (`clientData` numbers them), as far as they fit what the
 * persons identify themselves with, and those of the beneficiaries.
 */
export function documentSlots(clientData: string, answers: Answer[], rules: DocumentRules): PhotoSlot[] {
  const wanted = clientData.split(',')
  const idTypeOf = (person: string) => codeOf(answerTo(answers, `${person}IdType`))
  const isApplicant = !isOther(answers, 'insuredIdType')
  const usual: PhotoSlot[] = [
    ...personSlots('投保人', ['1', '2', '10'], idTypeOf('appnt'), rules, false),
    ...personSlots('被保人', ['3', '4', '11'], idTypeOf('insured'), rules, isApplicant),
    { type: '5', name: '受益人身份证正面照', needed: true },
    { type: '6', name: '受益人身份证反面照', needed: true },
    { type: '7', name: '银行卡正面照', cardType: '3', needed: true },
    { type: '8', name: '银行卡反面照', needed: true },
    { type: '9', name: '投保人照片', needed: true },
  ]
  return [
    ...usual
      .toSorted((a, b) => Number(a.type) - Number(b.type))
      .map((slot) => ({ ...slot, needed: slot.needed && wanted.includes(slot.type) })),
    ...beneficiarySlots(answers, rules),
  ]
}
