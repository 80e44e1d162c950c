import { addDays, addYears } from '@/domain/age'
import type { Code, NamedCode } from '@/domain/codes'
import type { Beneficiary } from '@/domain/application/beneficiaries'
import { idTypesOf, nationalitiesOf, orders, relationsOf, sexes } from '@/domain/application/beneficiaryLists'
import * as rules from '@/domain/application/beneficiaryRules'
import { filledByIdCard } from '@/domain/application/items'
import { insurerRule } from '@/insurers'
import type { Help } from './itemFeatures'

interface Line {
  title: string
  /** What is shown of the beneficiary. */
  field: keyof Beneficiary
  hint: string | ((entry: Beneficiary) => string)
  help?: Help
  isAsked?: (entry: Beneficiary, insurer: Code) => boolean
  isLocked?: (entry: Beneficiary, insurer: Code) => boolean
}

interface TypedLine extends Line {
  keyboard?: 'decimal' | 'numeric' | 'tel'
  /** Otherwise the text is taken as it is. */
  enter?: (entry: Beneficiary, text: string, insurer: Code) => void
}

interface OptionLine extends Line {
  options: (insurer: Code) => readonly NamedCode[]
  choose: (entry: Beneficiary, option: NamedCode, insurer: Code) => void
}

interface DayLine extends Line {
  earliest: (today: string) => string
  faultOf?: (entry: Beneficiary, insurer: Code) => rules.DateFault | undefined
}

/** Answered with a picker of the page. */
interface PickerLine extends Line {
  picker: 'occupation' | 'place'
}

export type BeneficiaryLine = TypedLine | OptionLine | DayLine | PickerLine

const always = () => true
const isPerson = ({ hOw }: Beneficiary) => hOw === 'show'
const aCenturyAgo = (today: string) => addYears(today, -100)
const unlessRead = (hint: string) => (entry: Beneficiary) => (entry.idTypeP === '身份证' ? filledByIdCard : hint)

const lines: BeneficiaryLine[] = [
  {
    title: '与被保人关系',
    field: 'relaToInsuredP',
    hint: '请选择受益人与被保人关系',
    isAsked: always,
    options: relationsOf,
    choose: rules.chooseRelation,
  },
  { title: '姓名', field: 'name', hint: '请输入受益人姓名', help: 'idCard' },
  { title: '证件类型', field: 'idTypeP', hint: '请选择证件类型', options: idTypesOf, choose: rules.chooseIdType },
  { title: '证件号', field: 'idNo', hint: '请输入受益人证件号', enter: rules.enterIdNumber },
  {
    title: '性别',
    field: 'sexP',
    hint: unlessRead('请选择'),
    isLocked: rules.isReadFromNumber,
    options: () => sexes,
    choose: rules.chooseSex,
  },
  {
    title: '出生日期',
    field: 'birthday',
    hint: unlessRead('请选择出生日期'),
    isLocked: rules.isReadFromNumber,
    earliest: aCenturyAgo,
  },
  {
    title: '证件起始日期',
    field: 'idStartDate',
    hint: '请选择日期',
    isAsked: (entry, insurer) => isPerson(entry) && Boolean(insurerRule(insurer).asksIdStart),
    earliest: aCenturyAgo,
  },
  {
    title: '证件有效期',
    field: 'idExpDate',
    hint: '请选择日期',
    help: 'longTerm',
    isAsked: (entry) => isPerson(entry) && entry.showIdExp !== false,
    isLocked: rules.isIdEndFixed,
    earliest: (today) => addDays(today, 1),
    faultOf: rules.idEndFault,
  },
  {
    title: '国籍',
    field: 'nationalityP',
    hint: '请选择国籍',
    options: nationalitiesOf,
    choose: rules.chooseNationality,
  },
  { title: '受益人职业', field: 'enrichJobP', hint: '请选择受益人职业', picker: 'occupation' },
  { title: '受益比例', field: 'lot', hint: '如:10,受益10%', isAsked: always, keyboard: 'decimal' },
  {
    title: '受益人顺序',
    field: 'grede',
    hint: '1',
    isAsked: always,
    options: () => orders,
    choose: (entry, { code }) => (entry.grede = Number(code)),
  },
  { title: '手机号', field: 'phone', hint: '请输入受益人手机号', help: 'sameAsApplicant', keyboard: 'tel' },
  { title: '邮政编码', field: 'zipCode', hint: '请输入受益人邮政编码', help: 'sameAsApplicant', keyboard: 'numeric' },
  { title: '联系地址', field: 'contactAddress', hint: '请选择联系地址', picker: 'place' },
  { title: '详细地址', field: 'area', hint: '请输入受益人地址', help: 'sameAsApplicant' },
]

/** What is asked of a beneficiary; of the applicant only what he gets. */
export const linesOf = (entry: Beneficiary, insurer: Code) =>
  lines.filter(({ isAsked = isPerson }) => isAsked(entry, insurer))
