import { insurerRule } from '@/insurers'
import { sameCode, type Code } from '../codes'
import { parseList } from '../json'
import { restoreBeneficiaries, type Beneficiary } from './beneficiaries'
import { tellsPerson } from './formats'
import { choiceValue, codeOf, nameOf, pathNames } from './values'

export const control = {
  text: 1,
  choice: 2,
  multipleChoice: 3,
  date: 4,
  occupation: 5,
  beneficiaries: 6,
  place: 7,
  dropDown: 8,
  cards: 9,
}

/** What an item does beyond holding its value. */
export const behaviour = {
  relation: -1,
  /** Stays in sight when the insured is the applicant. */
  alwaysShown: 100,
  longTerm: 3,
  socialSecurity: 99,
  bankRegion: 555,
  other: 666,
  ifOther: '666i',
  arbitration: 777,
  ifArbitration: '777i',
}

export interface ItemOption {
  /** The code. */
  label: string
  name: string
  tip?: string
  id?: string
  selected?: boolean
}

/** One field of an application, as the product service describes it. */
export interface ServedItem {
  id: string | number
  itemId?: string
  dataId?: string
  moduleName: string
  /** The field's key, by which the rules know it. */
  label: string
  name: string
  dataType: Code
  defType?: Code
  limitType?: Code
  isRequired?: unknown
  points?: string
  /** The options as JSON text. */
  optValue?: string
  /** The default, or what was saved. */
  defValue?: string
}

/** A field of the form. */
export interface InsureItem extends ServedItem {
  optValues: ItemOption[]
  /** What is shown: names without codes. */
  defValue: string
  /** What is saved and submitted. */
  subValue: string
  /** The position of the chosen option. */
  selIndex?: number
  isDisable: boolean
  beneficiaryList: Beneficiary[]
}

/** A section of the form: the items with one caption. */
export interface FormModule {
  moduleName: string
  moduleList: InsureItem[]
  /** The section is open. */
  showInfo: boolean
}

interface Circumstances {
  /** Of a saved application; its items keep the ids that they came with. */
  insuredId: string
  insurer: Code
}

export const filledByIdCard = '输入正确身份证后会自动填充'

export const isKind = ({ dataType }: ServedItem, kind: number) => sameCode(dataType, kind)
export const behaves = ({ defType }: ServedItem, code: Code) => sameCode(defType, code)

/** The applicant's or the insured's. */
export const isIdNumber = (item: ServedItem) => behaves(item, 1) || behaves(item, 2)

export const isRenewal = ({ label }: ServedItem) => label === 'riskRenew' || label === 'RenewFlag'

const isOption = ({ dataType }: ServedItem) =>
  [control.choice, control.dropDown, control.cards].some((kind) => sameCode(dataType, kind))

/** The value as the screen shows it. */
function shownValue(item: ServedItem) {
  const value = item.defValue ?? ''
  if (isOption(item)) return nameOf(value)
  if (isKind(item, control.place) && value.includes('-')) return pathNames(value, 3)
  if (isKind(item, control.occupation) && value.includes('-')) return pathNames(value)
  return value
}

function buildItem(served: ServedItem, index: number, { insuredId }: Circumstances): InsureItem {
  const optValues = parseList<ItemOption>(served.optValue).map((option) => ({
    ...option,
    name: option.name ?? '',
    selected: false,
  }))
  const value = served.defValue ?? ''
  const chosen =
    isOption(served) && value.includes(':') ? optValues.findIndex((o) => sameCode(o.label, codeOf(value))) : -1
  const item: InsureItem = {
    ...served,
    id: index + 1,
    itemId: insuredId ? served.itemId : String(served.id),
    optValues,
    defValue: shownValue(served),
    subValue: value,
    selIndex: chosen < 0 ? undefined : chosen,
    isDisable: false,
    beneficiaryList: [],
  }
  if (item.label === 'appntNationality' && !value) Object.assign(item, { defValue: '中国', subValue: '中国:37' })
  return item
}

export const itemOf = (items: InsureItem[], label: string) => items.find((item) => item.label === label)

export const chosenOption = ({ optValues, selIndex }: InsureItem) => optValues[selIndex ?? 0] as ItemOption | undefined

/** As it was chosen. Until then it is the first one; who isn't asked has an id card. */
export function idTypeOf(item: InsureItem | undefined) {
  const option = item && chosenOption(item)
  return option ? choiceValue(option) : (item?.subValue ?? '身份证:0')
}

function lockToIdNumber(module: FormModule, person: 'appnt' | 'insured') {
  const idType = itemOf(module.moduleList, person + 'IdType')
  if (!idType) return
  idType.selIndex ??= 0
  if (!tellsPerson(idTypeOf(idType))) return
  for (const label of [person + 'Sex', person + 'Birthday']) {
    const item = itemOf(module.moduleList, label)
    if (item) Object.assign(item, { isDisable: true, points: filledByIdCard })
  }
}

function buildModule(moduleName: string, moduleList: InsureItem[], circumstances: Circumstances): FormModule {
  const module: FormModule = { moduleName, moduleList, showInfo: true }
  lockToIdNumber(module, 'appnt')
  lockToIdNumber(module, 'insured')
  const account = insurerRule(circumstances.insurer).applicantsAccount && itemOf(moduleList, 'newAccName')
  if (account) account.isDisable = true
  moduleList.filter((item) => isKind(item, control.beneficiaries)).forEach(restoreBeneficiaries)
  return module
}

/**
 * The sections of the form, in the order in which their captions first occur. The service keeps an order that the
 * rules rely on: the applicant first, the insured second with the relation on top, the beneficiaries last.
 */
export function buildForm(served: ServedItem[], circumstances: Circumstances): FormModule[] {
  const items = served.map((item, index) => buildItem(item, index, circumstances))
  const captions = [...new Set(items.map(({ moduleName }) => moduleName))]
  const ownItems = (caption: string) => items.filter(({ moduleName }) => moduleName === caption)
  return captions.map((caption) => buildModule(caption, ownItems(caption), circumstances))
}
