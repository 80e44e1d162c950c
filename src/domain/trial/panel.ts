import { sameCode, type Code } from '../codes'
import { productRule } from '../productRules'
import { amountFault, type Checker } from './amounts'
import { isOn } from './choices'
import { amountType, parameterType, type Product, type RiskItem } from './product'

/** Where a product is shaped before it is priced: its page, the application form, the proposal books. */
export type Mode = 'productDetail' | 'customerForm' | 'proposal'

interface ModeRules {
  checker: Checker
  /** Where the product's id stands. In the proposal books it does only if the service names it. */
  idField: 'id' | 'productId'
  asksBirthdays: boolean
  /** Types of parameters that this place fills by itself. */
  hiddenTypes: number[]
  /** Riders are taken in a list of their own, not each where it stands. */
  riderChooser: boolean
  /** The title of every rider's amount, in place of the amount's own name. */
  riderAmountTitle?: string
  /** How many characters a rider's two options may have together to stand side by side. */
  longestPair: number
  /** The main risk's single options: a list of one can't be opened, and its text is the whole name. */
  fixesSingleOptions: boolean
  /** The riders follow the main risk's social security. */
  spreadsSocialSecurity: boolean
  /** Products may have an advice, and each explains what a new and an old customer get. */
  advises: boolean
  /** What marks the social security of twin riders. */
  twinField: 'name' | 'id'
  hasBasicPart: boolean
  /** Why a long-term waiver can't be taken for oneself. */
  ownWaiver: string
}

const productDetail: ModeRules = {
  checker: 'panel',
  idField: 'id',
  asksBirthdays: true,
  hiddenTypes: [],
  riderChooser: true,
  riderAmountTitle: '保额',
  longestPair: 12,
  fixesSingleOptions: true,
  spreadsSocialSecurity: true,
  advises: true,
  twinField: 'name',
  hasBasicPart: false,
  ownWaiver: '投保人与被投保人是同一人时不能投保',
}

const { occupationClass, insuredSex, applicantSex } = parameterType
const personsKnown = { asksBirthdays: false, hiddenTypes: [occupationClass, insuredSex, applicantSex] }

export const modes: Record<Mode, ModeRules> = {
  productDetail,
  customerForm: { ...productDetail, ...personsKnown },
  proposal: {
    ...personsKnown,
    checker: 'proposal',
    idField: 'productId',
    riderChooser: false,
    longestPair: Infinity,
    fixesSingleOptions: false,
    spreadsSocialSecurity: false,
    advises: false,
    twinField: 'id',
    hasBasicPart: true,
    ownWaiver: '投保人与被投保人是同一人时不能投保豁免',
  },
}

export interface Panel {
  mode: Mode
  /** Shared with the page around the panel, and changed in place. */
  product: Product
  insuredIsApplicant?: boolean
}

/** What a change asks of the page around it. Several are to be done one after the other. */
export type Step =
  | [what: 'fault' | 'refusal' | 'dialog' | 'explanation', text: string]
  /** `changedType`: of the main risk's pair that changed. `riderClass`: a rider with an occupation class came or went. */
  | [what: 'trial', changedType?: Code, riderClass?: boolean]
  | [what: 'socialSecurity', position: number]

export const ruleOf = ({ mode, product }: Panel) => productRule(product[modes[mode].idField])
export const ridersOf = ({ additionalRiskList }: Pick<Product, 'additionalRiskList'>) => additionalRiskList ?? []
export const isTaken = ({ insured }: RiskItem) => isOn(insured)

/** Riders are looked at only when the main risk is fine; the last fault among them counts. */
function typedFault({ mode, product }: Panel) {
  const fault = (risk: RiskItem | undefined) =>
    risk && sameCode(risk.amountType, amountType.typed) ? amountFault(product, risk, modes[mode].checker) : ''
  return fault(product.mainRisk) || ridersOf(product).filter(isTaken).map(fault).findLast(Boolean)
}

/** Makes a choice, unless a typed amount is wrong. */
export function whenAmountsFit(panel: Panel, choice: () => Step[]): Step[] {
  const fault = typedFault(panel)
  return fault ? [['fault', fault]] : choice()
}
