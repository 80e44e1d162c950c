import type { Code } from '../codes'
import { fact, type Fact } from '../facts/fact'
import { nameOfIdType, nameOfOwnership, nameOfUsage, nameOfVehicleClass, nameOfVehicleStyle } from './codes'
import type { QuotedOrder } from './commission'
import { categories } from './labels'
import type { Owner, Vehicle } from './quoteForm'
import type { QuoteRow } from './quotes'
import { labelIn, type DictionaryRow } from './settings'

/** A car order with all that the platform tells of it. */
export interface OrderDetail extends QuotedOrder {
  priceItemId: Code
  configId: Code
  bizInfo?: Partial<Pick<QuoteRow, 'supplierName'>> & { cityName?: string; agentName?: string }
  ciEndDate?: string
  ciSlipNo?: string
  biEndDate?: string
  biSlipNo?: string
  /** A service has a number instead of an amount. */
  coverageList?: (NonNullable<QuotedOrder['coverageList']>[number] & { serviceNum?: Code })[]
  remark?: string
}

/** One that may not fit its line is shown whole under a title of its own. */
export interface LineFact extends Fact {
  whole?: string
}

const line = (caption: string, value: unknown, kind?: Fact['kind']): LineFact =>
  fact(caption, value || '--', value ? kind : undefined)

/** Only texts are ever too long. */
const longLine = (caption: string, value: unknown, most: number, title = caption): LineFact => ({
  ...line(caption, value),
  whole: typeof value === 'string' && value.length > most ? title : undefined,
})

export const businessFacts = ({ supplierName, cityName, agentName }: NonNullable<OrderDetail['bizInfo']> = {}) => [
  line('保险公司', supplierName),
  line('投保区域', cityName),
  line('业务人员', agentName),
]

export function vehicleFacts(car: Partial<Vehicle> = {}, dictionary: DictionaryRow[]) {
  const label = (field: keyof typeof categories & keyof Vehicle) => labelIn(dictionary, categories[field], car[field])
  const values: [caption: string, value: unknown][] = [
    ['车牌号', car.licenseNo],
    ['车架号', car.frameNo],
    ['发动机号', car.engineNo],
    ['品牌型号', car.autoModelName],
    ['初登日期', car.firstRegisterDate],
    ['新车购置价', car.carPrice],
    ['排量', car.exhaustCapability],
    ['整备质量', car.wholeWeight],
    ['功率', car.power],
    ['座位数', car.seats],
    ['能源类型', label('energyType')],
    ['车辆类型', nameOfVehicleClass(car.vehicleClassCode)],
    ['所属性质', nameOfOwnership(car.ownershipAttribute)],
    ['使用性质', nameOfUsage(car.usageAttribute)],
    ['交管车辆种类', nameOfVehicleStyle(car.vehicleStyleCode)],
    ['号牌种类', label('plateTypeCode')],
    ['号牌颜色', label('licenseColorCode')],
    ['交管厂牌型号', car.autoModelName],
  ]
  return values.map(([caption, value]) => longLine(caption, value, 10))
}

const personFacts = (nameCaption: string, person: Partial<Owner> = {}) => [
  line(nameCaption, person.name),
  line('证件类型', nameOfIdType(person.idType)),
  line('证件号码', person.idCard),
  line('联系电话', person.mobile, 'phone'),
  line('电子邮箱', person.email),
  longLine('详细地址', person.address, 12),
]

/** Whom the order concerns, under their headings. */
export const partyFacts = ({ ownerInfo, applicantInfo, insuredInfo }: Partial<OrderDetail>) => [
  { title: '车主信息', facts: personFacts('车主姓名', ownerInfo) },
  { title: '投保人信息', facts: personFacts('投保人姓名', applicantInfo) },
  { title: '被保人信息', facts: personFacts('被投保人姓名', insuredInfo) },
]

export const amountText = (amount: Code) => (amount ? `￥${amount}` : '--')

/** The premium of each part of the cover, with when it begins and ends. Without a proposal there is no commercial part. */
export function premiumFacts(order: Partial<OrderDetail>): LineFact[][] {
  const { ciPremium, carshipTax, ciBeginDate, ciEndDate, ciSlipNo } = order
  const { biPremium, biBeginDate, biEndDate, biSlipNo, fcPremium } = order
  const compulsory = [
    fact('交强险', amountText(ciPremium)),
    fact('车船税', amountText(carshipTax)),
    line('起保时间', ciBeginDate),
    line('终保时间', ciEndDate),
    longLine('投保单号', ciSlipNo, 14, '交强投保单号'),
  ]
  const commercial = [
    fact('商业险', amountText(biPremium)),
    line('起保时间', biBeginDate),
    line('终保时间', biEndDate),
    longLine('投保单号', biSlipNo, 0, '商业投保单号'),
  ]
  return [
    compulsory,
    ...(biSlipNo ? [commercial] : []),
    ...(fcPremium ? [[fact('非车产品合计', amountText(fcPremium))]] : []),
  ]
}

/** Name, amount and premium of all that is insured. */
export function coverRows({ coverageList = [], productPlanList = [] }: Partial<OrderDetail>) {
  const rows = [
    ...coverageList.map(({ coverageName, insuredAmount, serviceNum, insuredPremium }) => [
      coverageName,
      insuredAmount || (serviceNum && `${serviceNum}次`),
      insuredPremium,
    ]),
    ...productPlanList.map(({ planName, insuredNum, insuredPremium }) => [planName, `${insuredNum}份`, insuredPremium]),
  ]
  return rows.map((cells) => cells.map((cell) => String(cell || '--')))
}
