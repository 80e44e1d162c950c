import { sameCode, type Code, type NamedCode } from '../codes'

/* What the car platform tells at sign-in: whom it quotes with, for what covers, and its dictionary. */

export interface SalesAccount {
  apiConfigId: Code
  saleAccountDesc: string
}

/** An insurer as one city has it. */
export interface InsurerConfig {
  companyCode: number
  companyName: string
  companyEnName: string
  companyLogoUrl: string
  cityCode: string
  cityName: string
  /** The first character of the city's plates. */
  defaultLicensePrefix: string
  defaultAccountInfo: SalesAccount
  /** Missing where there is only the usual one. */
  accountInfoList?: SalesAccount[] | null
  /** Cars that meet all of them are refused. */
  underWritingLimitRules?: { key: string; value: Code }[]
}

export interface CoverKind {
  riskCode: string
  riskName: string
  /** 1 compulsory, 2 commercial, 3 a service. */
  type: Code
  newEnergy: Code
  isMain?: boolean
  childRiskInfoList?: CoverKind[]
  /** The choices of its value. */
  itemList?: CoverValue[]
  selectItem?: CoverValue
  showInput?: boolean
  showDay?: boolean
  showShare?: boolean
  sameToMain?: boolean
  /** The cover is for charging posts: which of a post's two amounts it takes. */
  chargingType?: Code
}

export interface CoverValue {
  value: Code
  label: string
}

export interface DictionaryRow {
  category: Code
  value: string
  label: string
  type: Code
  enable: Code
  /** Marks a category that has rows of its own in that province. */
  effectProviceCode?: Code
  effectProvinceCode?: Code
  provinceCode?: Code
}

/** The codes that a category offers. */
export const offeredCodes = (rows: DictionaryRow[], category: Code): NamedCode[] =>
  rows
    .filter((row) => sameCode(row.type, 1) && sameCode(row.enable, 1) && sameCode(row.category, category))
    .map(({ value, label }) => ({ code: value, name: label }))

/** The name of a code, also of one that isn't offered any more. A code that two rows name has none. */
export function labelIn(rows: DictionaryRow[], category: Code, code: Code) {
  const named = rows.filter(
    (row) => sameCode(row.type, 1) && sameCode(row.category, category) && sameCode(row.value, code),
  )
  return named.length === 1 ? named[0].label : ''
}

/** The dictionary as it holds in the province of a city. */
export function dictionaryOf(rows: DictionaryRow[], cityCode: Code) {
  const province = String(cityCode).slice(0, 2) + '0000'
  const ownCategories = rows
    .filter(({ effectProviceCode }) => sameCode(effectProviceCode, province))
    .map((row) => String(row.category))
  if (!ownCategories.length) return rows.filter(({ effectProvinceCode }) => !effectProvinceCode)
  return rows.filter(
    ({ category, provinceCode }) => !ownCategories.includes(String(category)) || sameCode(provinceCode, province),
  )
}

/** Whose sales account it is. A quote may have been made with another one than the usual. */
export function configOf(configs: InsurerConfig[], accountId: Code) {
  const isMeant = ({ apiConfigId }: SalesAccount) => sameCode(apiConfigId, accountId)
  return (
    configs.find(({ defaultAccountInfo }) => isMeant(defaultAccountInfo)) ??
    configs.find(({ accountInfoList }) => accountInfoList?.some(isMeant))
  )
}

/** Something about the car that its price follows from, and for which an insurer may refuse it. */
export interface PremiumFactor {
  extKey: string
  extName: string
  extValue: string
}

export const refuses = ({ underWritingLimitRules: rules = [] }: InsurerConfig, factors: PremiumFactor[]) =>
  rules.length > 0 &&
  rules.every(({ key, value }) => {
    const factor = factors.find(({ extKey }) => extKey === key)
    return factor && sameCode(factor.extValue, value)
  })

/** The cities in which insurers quote, each by its first insurer. */
export const citiesOf = (configs: InsurerConfig[]) =>
  configs.filter(({ cityCode }, position) => configs.findIndex((config) => config.cityCode === cityCode) === position)

/** Who quotes in a city, by their names in latin letters. */
export function insurersIn(configs: InsurerConfig[], cityCode: string) {
  const order = (a = '', b = '') => (a < b ? -1 : Number(a > b))
  return configs
    .filter((config) => config.cityCode === cityCode)
    .toSorted((a, b) => order(a.companyEnName, b.companyEnName))
}
