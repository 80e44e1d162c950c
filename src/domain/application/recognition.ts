import type { Client } from '../client'
import { sameCode, type NamedCode } from '../codes'
import { getAge } from '../date'
import { isRightIdNumber } from '../idNumber'
import { insurerRule } from '@/insurers'
import type { Beneficiary } from './beneficiaries'
import { endId, readNumber } from './beneficiaryRules'
import { forLife } from './dates'
import { fill } from './edit'
import { fieldOf, valueOf, type InsureForm } from './form'
import { placesOf, type FormPerson } from './personData'
import { fixedEnd } from './shown'

/** What a card says: its front who the person is, its back how long it is valid. */
export interface CardReading {
  Name?: string
  IdCard?: string
  Sex?: string
  Birthday?: string
  /** The address. */
  Native?: string
  CardStartDate?: string
  CardEndDate?: string
}

export type CardKind = keyof typeof cardKinds

/** The name holds what the form's id type is called; `query` tells the recogniser what it gets to see. */
export const cardKinds = {
  front: { name: '身份证正面', idType: '身份证', query: { cardType: '0', idType: '1' } },
  back: { name: '身份证反面', idType: '身份证', query: { cardType: '2', idType: '1' } },
  household: { name: '户口本', idType: '户口', query: { cardType: '0', idType: '2' } },
}

const rulesOf = ({ productInfo }: InsureForm) => insurerRule(productInfo.insOrganCodeId)

export function readableCards(form: InsureForm, person: FormPerson): CardKind[] {
  const takesRegister =
    typeof person !== 'string' ||
    fieldOf(form, person + 'IdType')?.optValues.some(({ name }) => name.includes(cardKinds.household.idType))
  return takesRegister && !rulesOf(form).typesRegisters ? ['front', 'back', 'household'] : ['front', 'back']
}

/** Why this household register can't stand in for an id card, if it can't. */
export function registerFault(form: InsureForm, { Birthday }: CardReading) {
  const { registerUntil: oldest = 18 } = rulesOf(form)
  return getAge(Birthday) > oldest && `年龄超过${oldest}岁不能选择户口簿`
}

const contact = ['Mobile', 'Email', 'Area', 'Address', 'ZipCode']
const entryContact: Partial<Beneficiary> = { phone: '', zipCode: '', contactAddress: '', addressP: '' }

/**
 * Makes room for whoever a paper names. Name or number alone may have been mistyped, but beside a new one stays nobody
 * else's. With both new, nothing stays of the card of the person before, nor of how to reach them.
 */
function makeRoom(form: InsureForm, person: FormPerson, name?: string, idNo = '') {
  const places = placesOf(form, person)
  const empty = (key: string) => places.get(key)?.write('')
  const isNew = (key: string, text?: string) => {
    const before = places.get(key)?.text
    return Boolean(text && before && text !== before)
  }
  const [isRenamed, isRenumbered] = [isNew('Name', name), isNew('IdNo', idNo)]
  if (isRenamed && !idNo) empty('IdNo')
  // A number that can't be right comes from a bad picture.
  if (isRenumbered && !name && isRightIdNumber(idNo)) empty('Name')
  if (!isRenamed || !isRenumbered) return
  for (const key of ['IdStartDate', 'IdExpDate', ...contact]) empty(key)
  if (typeof person !== 'string') Object.assign(person.entry, entryContact)
}

/** Leaves alone what the card doesn't say of the same person. */
export function fillFromCard(form: InsureForm, person: FormPerson, kind: CardKind, reading: CardReading) {
  const places = placesOf(form, person)
  const { Name, IdCard, Sex, Birthday, Native, CardStartDate, CardEndDate } = reading
  const isBack = kind === 'back'
  makeRoom(form, person, Name, IdCard)
  const texts = isBack
    ? { IdStartDate: CardStartDate, IdExpDate: CardEndDate }
    : { Name, IdNo: IdCard, Birthday, Address: Native }

  for (const [key, text] of Object.entries(texts)) if (text) places.get(key)?.write(text)
  places.get('IdType')?.choose(({ name }) => name.includes(cardKinds[kind].idType))
  if (isBack) return

  if (Sex) places.get('Sex')?.choose(({ name }) => name.includes(Sex))
  places.get('IdExpDate')?.write(kind === 'household' && rulesOf(form).registerUntil ? forLife : '')
  followId(form, person)
  nameAccount(form, person)
}

/** What the id of a beneficiary tells. */
function followId({ productInfo }: InsureForm, person: FormPerson) {
  if (typeof person === 'string') return
  endId(person.entry, productInfo.insOrganCodeId)
  readNumber(person.entry)
}

const clientFields: Record<string, keyof Client> = {
  Name: 'clientName',
  IdType: 'clientIdType',
  IdNo: 'clientCard',
  Sex: 'clientGender',
  Birthday: 'clientBirthday',
  IdExpDate: 'clientCardValidity',
  Mobile: 'clientPhone',
  Address: 'clientAddress',
  Email: 'clientEmail',
}

/** Without an id type that the form knows, the id number and the sex are left to the agent. */
export function fillFromClient(form: InsureForm, person: FormPerson, client: Client) {
  const places = placesOf(form, person)
  if (typeof person !== 'string') places.delete('Address')
  makeRoom(form, person, client.clientName, client.clientCard)
  let isTyped = false
  for (const [key, place] of places) {
    const value = client[clientFields[key]]
    const isOwn = ({ code }: NamedCode) => sameCode(code, value)
    if (key === 'IdType') isTyped = place.choose(isOwn)
    else if (!isTyped && (key === 'IdNo' || key === 'Sex')) place.write('')
    else if (key === 'Sex') place.choose(isOwn)
    else if (value) place.write(String(value))
  }
  if (person === 'insured') askForEnd(form)
  followId(form, person)
  nameAccount(form, person)
}

/** The insured's is always entered by hand, unless the id has none. */
function askForEnd(form: InsureForm) {
  const [idType, end] = ['insuredIdType', 'insuredIdExpDate'].map((label) => fieldOf(form, label))
  if (idType && end) fill(end, fixedEnd(form, idType))
}

function nameAccount(form: InsureForm, person: FormPerson) {
  const account = fieldOf(form, 'newAccName')
  if (person !== 'appnt' || !account || !rulesOf(form).applicantsAccount) return
  fill(account, valueOf(form, 'appntName'))
}
