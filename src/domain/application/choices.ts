import { sameCode } from '../codes'
import { todayText } from '../date'
import { insurerRule } from '@/insurers'
import { ridersOf } from '../trial/panel'
import { isWaiver } from '../trial/riders'
import { beside, chooseOption, empty, fill, ownItems, type FormStep } from './edit'
import { fieldOf, itemsOf, policySection, sectionOf, valueOf, type InsureForm } from './form'
import {
  behaves,
  behaviour,
  chosenOption,
  control,
  filledByIdCard,
  idTypeOf,
  isIdNumber,
  isKind,
  type InsureItem,
  type ItemOption,
} from './items'
import { readNumber } from './fields'
import { tellsPerson } from './formats'
import { followPersons } from './recompute'
import { fillPresets, fixedEnd, isShown } from './shown'
import { adoptSocialSecurity, tellSocialSecurity } from './socialSecurity'
import { codeOf, placeValue, type Level } from './values'

type Test = (item: InsureItem) => boolean

function is(...labels: string[]): Test {
  return ({ label }) => labels.includes(label)
}

function does(code: number | string): Test {
  return (item) => behaves(item, code)
}

/** What an answer means for the rest of the form. */
const effects: [of: Test, effect: (form: InsureForm, item: InsureItem) => FormStep[]][] = [
  [is('appntSex', 'insuredSex'), followPersons],
  [is('appntIdType', 'insuredIdType'), followIdType],
  [does(behaviour.relation), followRelation],
  [does(behaviour.socialSecurity), tellSocialSecurity],
  [is('payType'), askBanks],
]

/** The agent's choice among the options of a field. */
export function choose(form: InsureForm, item: InsureItem, position: number, today = todayText()): FormStep[] {
  chooseOption(item, position)
  emptyDependents(form, item)
  const steps = effects.filter(([of]) => of(item)).flatMap(([, effect]) => effect(form, item))
  fillPresets(form, today)
  return steps
}

/** Fields that only some answers to another one call for. */
const dependents: [of: Test, dependent: Test][] = [
  [does(behaviour.arbitration), does(behaviour.ifArbitration)],
  [does(behaviour.other), does(behaviour.ifOther)],
  [is('LiveGetMode'), is('RelaPrtNo')],
]

function emptyDependents(form: InsureForm, answered: InsureItem) {
  const own = ownItems(form, answered)
  const isDependent: Test = (item) => dependents.some(([of, dependent]) => of(answered) && dependent(item))
  own.filter(isDependent).forEach(empty)
}

/** Sex and birthday are typed, or read from the id number. */
function lock(item: InsureItem | undefined, isDisable: boolean, points: string) {
  if (item) Object.assign(item, { isDisable, points })
}

function followIdType(form: InsureForm, idType: InsureItem): FormStep[] {
  const isRead = tellsPerson(idTypeOf(idType))
  const [idNumber, ...told] = ['IdNo', 'Sex', 'Birthday'].map((subject) => beside(form, idType, subject))
  told.forEach((item) => lock(item, isRead, isRead ? '输入正确证件号后会自动填充' : '请选择'))
  for (const item of [idNumber, ...told]) if (item) empty(item)

  const end = beside(form, idType, 'IdExpDate')
  if (end) fill(empty(end), fixedEnd(form, idType))
  return []
}

function followRelation(form: InsureForm, relation: InsureItem): FormStep[] {
  return sameCode(chosenOption(relation)?.label, '00') ? insureApplicant(form, relation) : insureOther(form, relation)
}

/** The applicant's data count for both, and no waiver is needed. */
function insureApplicant(form: InsureForm, relation: InsureItem): FormStep[] {
  for (const waiver of ridersOf(form.productInfo).filter(isWaiver)) waiver.insured = 0
  const unasked = ownItems(form, relation).filter((item) => !isShown(form, item))
  unasked.forEach(empty)
  for (const subject of ['Sex', 'Birthday']) lock(beside(form, relation, subject), true, filledByIdCard)
  return [...adoptSocialSecurity(form), ...followPersons(form, relation, true)]
}

function insureOther(form: InsureForm, relation: InsureItem): FormStep[] {
  const own = ownItems(form, relation)
  const isPreset = (item: InsureItem) => isKind(item, control.dropDown) && !is('relaToAppnt', 'insuredIsInsure')(item)
  for (const item of own) if (isPreset(item) && !item.subValue) chooseOption(item, 0)

  const job = beside(form, relation, 'JobCode')
  if (job) empty(job)
  return valueOf(form, 'insuredBirthday') ? followPersons(form, relation) : []
}

/** Cards, saved customers and applications may leave out sex and birthday, which the id number tells. */
export function lockToIdNumbers(form: InsureForm) {
  for (const item of itemsOf(form).filter(isIdNumber)) readNumber(form, item)
  for (const person of ['appnt', 'insured']) {
    const isRead = tellsPerson(idTypeOf(fieldOf(form, person + 'IdType')))
    for (const item of itemsOf(form).filter(is(person + 'Sex', person + 'Birthday'))) item.isDisable = isRead
  }
}

/** The levels from the province down. */
export const choosePlace = (item: InsureItem, levels: Level[]) =>
  fill(item, levels.map(({ name }) => name).join('-'), placeValue(levels))

function askBanks({ productInfo }: InsureForm, payType: InsureItem): FormStep[] {
  const { banksByPayType } = insurerRule(productInfo.insOrganCodeId)
  return banksByPayType ? [['banks', codeOf(payType.subValue)]] : []
}

/** The banks that go with the way to pay. `keep`: those of a reopened application stay chosen. */
export function offerBanks(form: InsureForm, banks: ItemOption[], keep = false) {
  const items = sectionOf(form, policySection)?.moduleList ?? []
  for (const item of items.filter(is('bank', 'secBankCode'))) {
    const chosen = keep ? banks.findIndex(({ label }) => sameCode(label, codeOf(item.subValue))) : -1
    empty(item)
    item.optValues = banks.map((bank, index) => ({ ...bank, selected: index === chosen }))
    item.optValue = JSON.stringify(item.optValues)
    chooseOption(item, chosen)
  }
}
