import type { Code } from '../codes'
import type { Amount } from '../money'

/** Flags and codes come as numbers or as texts: compare them with `sameCode`. */
export interface ParameterOption {
  id: string
  name: string
  checked: Code
  /** What a two-choice button shows: the name without the part before its first "-". */
  nameContent?: string
}

/** One choice of a risk. */
export interface RiskParameter {
  id: string
  name: string
  type: Code
  optionList: ParameterOption[]
  /** The position of the chosen option. */
  selectIndex?: number
}

export const parameterType = {
  choice: 0,
  occupationClass: 4,
  insuredSex: 5,
  applicantSex: 6,
  paymentPeriod: 7,
  customerKind: 8,
  paymentFrequency: 9,
  socialSecurity: 99,
}

export const amountType = { chosen: 0, typed: 1, shares: 3 }

/** The main risk or a rider. */
export interface RiskItem {
  riskId: string
  riskCode: string
  riskName: string
  /** Riders: taken or not. */
  insured?: Code
  /** "1": a premium waiver. */
  exemptFlag?: Code
  /** "X" or "L": a long-term rider. */
  lengthRiskLog?: string
  /** "2": may be dropped; "1": always goes with the main risk. */
  attachType?: Code
  /** Whether the rider is offered. */
  showFlag?: Code
  amountType?: Code
  amount?: Amount
  premium?: Amount
  minAmount?: Amount
  maxAmount?: Amount
  rangeAmountMultiple?: Amount
  fixedAmountList?: Amount[]
  /** What the amount is; with "保费" in it, a premium. */
  countName?: string
  relatedParameters?: string
  parameterList?: RiskParameter[]
  /** Single payment bars this rider. */
  notShowBT?: boolean
  /** The position of the amount in `fixedAmountList`. */
  coverageIndex?: number
  /** In a proposal book, the cover of a rider without an amount. */
  amountBE?: string
}

/** What the service has priced. */
export interface PricedProduct {
  /** Not every reply names the product. */
  productId?: string
  mainRisk: RiskItem
  additionalRiskList: RiskItem[]
  computeResult?: Amount
  birthday?: string
  minBirthday?: string
  maxBirthday?: string
  insureBirthday?: string
  minInsureBirthday?: string
  maxInsureBirthday?: string
  /** "1": the applicant's birthday is asked as well. */
  showInsureFlag?: Code
}

export interface RiskClause {
  clauseName: string
  /** The address of the document. */
  value?: string
  /** The agent has opened it. */
  ynRequire?: boolean
}

export interface RiskProtection {
  title: string
  shortTitle?: string
  /** HTML. */
  description?: string
}

export interface TrialReply {
  productRateVO: PricedProduct
  riskClauses?: RiskClause[]
  riskProtections?: RiskProtection[]
  /** Why these choices can't be sold. */
  validateMsg?: string
}

/** A product of the catalogue with the state of its last trial; without risks until the first one has come. */
export interface Product extends Partial<PricedProduct> {
  id: string
  prodName?: string
  description?: string
  insOrganCodeId?: Code
  prodSort?: Code
  prodCode?: string
  productType?: string
  insureConfirm?: string
  healthType?: Code
  healthNotice?: string
  outerLink?: string
  clientData?: string
  prodFeature?: string
  insureInform?: string
  settlingService?: string
  problemList?: { problem: string; response: string }[]
  isShare?: Code
  isProjectPlan?: Code
  isShowAmount?: Code
  isShowBirthday?: Code
  initDate?: string
  bannerImageUrl?: string
  shareImageUrl?: string
  riskClauses?: RiskClause[]
  riskProtections?: RiskProtection[]
  /** The total with the main risk at the premium that the agent typed. */
  computeResult2?: string
}
