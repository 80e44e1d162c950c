import { parseList } from '../json'
import type { Code } from '../codes'
import type { NonCarPlan } from './nonCar'
import type { Vehicle } from './quoteForm'
import type { CoverKind, InsurerConfig, PremiumFactor, SalesAccount } from './settings'

/** An insurer that is to quote, with what it alone is asked. */
export interface ChosenInsurer extends InsurerConfig {
  checked: boolean
  accountInfoList: SalesAccount[]
  /** The car as the model picked for this insurer has it. */
  carInfo?: Vehicle
  autoModelName: string
  serviceRiskList: ServiceCover[]
  extInfo: Record<string, Code | boolean>
  selectedNoCarPlanList?: NonCarPlan[]
}

export interface ServiceCover extends CoverKind {
  checked?: boolean
  inputValue?: string
}

/** The packages that an insurer offers in the city. */
export interface PackageGroup {
  companyName: string
  companyLogoUrl: string
  cityCode?: string
  comboList: Package[]
}

export interface Package {
  id: Code
  title: string
  detail: string
  includeCarDamage?: Code | boolean
  /** The oldest car, in years, that a package with damage cover takes. */
  limitCarAge?: Code
}

/** The package that an insurer is to quote. */
export interface ChosenPackage {
  comboId: Code
  companyLogoUrl: string
  supplierName: string
  /** The agent may have gone on to insurers of another city, and come back. */
  cityCode?: string
}

/** A quote or an order, as the platform lists them. */
export interface QuoteRow {
  orderId: Code
  /** The quote itself: one order may have many. */
  priceItemId: Code
  /** The sales account that it was made with. */
  configId: Code
  supplierId: Code
  supplierName: string
  companyLogoUrl: string
  status: number
  statusDesc: string
  totalPremium: Code
  ciPremium: Code
  biPremium: Code
  carShipTax: Code
  ciStartTime: string
  ciEndTime: string
  ciSlipNo: string
  biStartTime: string
  biEndTime: string
  biSlipNo: string
  priceTime: string
  licenseNo: string
  applicantName: string
  /** The platform writes it so. */
  freameNo: string
  vehicleModelName: string
  carPrice: Code
  /** Why there is no price, of a new quote and of an earlier one. */
  quoteMsg?: string
  remark?: string
  policyExtInfo: PremiumFactor[] | string
}

/** Orders by where they stand, as the filter names them. */
export const orderStates = [
  { code: '2', name: '报价成功' },
  { code: '9', name: '报价失败' },
  { code: '22', name: '核保中' },
  { code: '30', name: '核保未通过' },
  { code: '23', name: '待支付' },
  { code: '24', name: '已支付' },
  { code: '40', name: '已出单' },
  { code: '-1', name: '已撤回' },
  { code: '49', name: '承保失败' },
]

/** The factors come as JSON text, as an empty one where there are none. */
export function factorsOf({ policyExtInfo }: Pick<QuoteRow, 'policyExtInfo'>): PremiumFactor[] {
  return Array.isArray(policyExtInfo) ? policyExtInfo : parseList(policyExtInfo)
}
