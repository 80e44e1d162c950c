import type { Code, NamedCode } from '../codes'
import { birthdayIn, isMansNumber, isRightIdNumber } from '../idNumber'
import { insurerRule } from '@/insurers'
import { entryId, type Beneficiary } from './beneficiaries'
import { relationsOf, sexes } from './beneficiaryLists'
import { canBeForLife, forLife, validityFault, type Id } from './dates'
import { fieldOf, valueOf, type InsureForm } from './form'
import { tellsPerson } from './formats'
import type { InsureItem } from './items'
import { codeOf, withoutBlanks } from './values'

/** Who receives the benefit: whom the law names, or whom the agent enters. */
export const beneficiaryKinds = ['法定受益人', '指定受益人']
const named = beneficiaryKinds[1]

export const areNamed = ({ defValue }: InsureItem) => defValue === named

const choice = ({ name, code }: NamedCode) => `${name}:${code}`

/** The applicant, until another relation is chosen. */
export function newBeneficiary(insurer: Code): Beneficiary {
  const [relation] = relationsOf(insurer)
  return {
    id: entryId(),
    hOw: 'hide',
    relaToInsured: choice(relation),
    relaToInsuredP: relation.name,
    grede: 1,
    lot: '',
    name: '',
    sex: '',
    sexP: '',
    birthday: '',
    idType: '身份证:0',
    idTypeP: '身份证',
    idNo: '',
    idStartDate: '',
    idExpDate: '',
    showIdExp: true,
    nationality: '中国:37',
    nationalityP: '中国',
    enrichJob: '',
    enrichJobP: '',
    phone: '',
    zipCode: '',
    contactAddress: '',
    addressP: '',
    area: '',
  }
}

/** Begins anew, also when the kind stays the same. */
export function chooseKind(item: InsureItem, position: number, insurer: Code) {
  item.defValue = beneficiaryKinds[position]
  item.subValue = areNamed(item) ? '' : '[]'
  item.beneficiaryList = areNamed(item) ? [newBeneficiary(insurer)] : []
}

/** Gives why there can't be another one, if so. */
export function addBeneficiary({ beneficiaryList }: InsureItem, insurer: Code) {
  const most = insurerRule(insurer).beneficiaries ?? 6
  if (beneficiaryList.length >= most) return `指定受益人最多为${most}个`
  beneficiaryList.push(newBeneficiary(insurer))
}

/** Of the applicant everything is known already. */
export function chooseRelation(entry: Beneficiary, relation: NamedCode, insurer: Code) {
  if (relation === relationsOf(insurer)[0]) {
    Object.assign(entry, newBeneficiary(insurer), { nationality: '', nationalityP: '' })
    return
  }
  Object.assign(entry, { hOw: 'show', relaToInsured: choice(relation), relaToInsuredP: relation.name })
}

const isFamilyPaper = ({ idTypeP = '' }: Beneficiary) => /^(户口|出生证)/.test(idTypeP)

/** Nobody picks the end of an id that doesn't expire. */
export const isIdEndFixed = (entry: Beneficiary, insurer: Code) =>
  isFamilyPaper(entry) && insurerRule(insurer).familyPapersEnd === 'fixed'

/** Sex and birthday are read from the number of an id card or a household register. */
export const isReadFromNumber = ({ idType }: Beneficiary) => tellsPerson(idType)

export function chooseIdType(entry: Beneficiary, idType: NamedCode, insurer: Code) {
  Object.assign(entry, { idType: choice(idType), idTypeP: idType.name, idNo: '' })
  Object.assign(entry, { sex: '', sexP: '', birthday: '', idStartDate: '', idExpDate: '' })
  endId(entry, insurer)
}

/** For some insurers a family's papers are always valid for life, whatever a saved customer's record says. */
export function endId(entry: Beneficiary, insurer: Code) {
  const end = isFamilyPaper(entry) ? insurerRule(insurer).familyPapersEnd : undefined
  if (end) entry.idExpDate = forLife
  entry.showIdExp = end !== 'hidden'
}

export function chooseSex(entry: Beneficiary, sex: NamedCode) {
  Object.assign(entry, { sex: choice(sex), sexP: sex.name })
}

export function chooseNationality(entry: Beneficiary, country: NamedCode) {
  Object.assign(entry, { nationality: choice(country), nationalityP: country.name })
}

export function enterIdNumber(entry: Beneficiary, text: string, insurer: Code) {
  entry.idNo = withoutBlanks(text)
  if (!readNumber(entry)) return
  const keepsEnd = insurerRule(insurer).keepsIdEnd && !entry.idTypeP?.includes('身份证')
  if (!keepsEnd && !isIdEndFixed(entry, insurer)) entry.idExpDate = ''
}

/** Fills in sex and birthday; false when the number tells none. */
export function readNumber(entry: Beneficiary) {
  const { idNo = '' } = entry
  if (!isReadFromNumber(entry) || !isRightIdNumber(idNo)) return false
  chooseSex(entry, sexes[isMansNumber(idNo) ? 0 : 1])
  entry.birthday = birthdayIn(idNo)
  return true
}

/** What is to be acknowledged, and the date that is emptied then. */
export interface DateFault {
  text: string
  emptied: 'idStartDate' | 'idExpDate'
}

const idOf = ({ idType, birthday, idStartDate, idExpDate }: Beneficiary): Id => ({
  type: codeOf(idType),
  birthday,
  start: idStartDate,
  end: idExpDate,
})

/** Why an id can't end on the day that was picked. */
export function idEndFault(entry: Beneficiary, insurer: Code, today?: string): DateFault | undefined {
  const { birthday, idStartDate } = entry
  if (birthday && idStartDate && idStartDate < birthday) {
    return { text: '受益人信息-证件有效期不能小于出生日期', emptied: 'idStartDate' }
  }
  const fault = validityFault(idOf(entry), insurer, today)
  return fault ? { text: `受益人信息-证件有效期:年龄${fault}`, emptied: 'idExpDate' } : undefined
}

/** "长期"; gives why not, if so. */
export function makeIdLasting(entry: Beneficiary, today?: string) {
  if (!canBeForLife(idOf(entry), today)) return '当前年龄不可选择长期'
  entry.idExpDate = forLife
}

const shared: Partial<Record<keyof Beneficiary, string>> = {
  phone: 'appntMobile',
  zipCode: 'appntZipCode',
  area: 'appntAddress',
}

/** "同投保人": what one line has in common with the applicant. The detailed address brings its place along. */
export function copyFromApplicant(entry: Beneficiary, field: keyof Beneficiary, form: InsureForm) {
  Object.assign(entry, { [field]: valueOf(form, shared[field] ?? '') })
  if (field !== 'area') return
  entry.contactAddress = fieldOf(form, 'appntArea')?.defValue ?? ''
  entry.addressP = valueOf(form, 'appntArea')
}
