import { namedCodes, nameOfCode, type Code } from '../codes'
import { fact } from '../facts/fact'
import type { Summary } from '../facts/summary'
import type { Amount } from '../money'

/* Quotes as the service keeps them: a car, with what each insurer that was asked has answered. */

const quoteStates = namedCodes('-1 未报价 | 0 报价失败 | 1 报价成功')
export const quoteStateName = (status: Code) => nameOfCode(quoteStates, status, '报价失败')

/** What an insurer has answered for a car. */
export interface Answer {
  channelCode: Code
  quoteStatus: Code
  sumPremium?: Amount
}

export interface QuotedCar {
  quoteId: string
  licenseNo?: string
  moldName?: string
  ownerName?: string
  createTime?: string
  quoteResultInfoList?: Answer[]
}

/** The same car by itself. Each answer is a quote of its own. */
export interface QuotedOffers {
  licenseNo?: string
  /** Of the compulsory cover, and of the commercial ones. */
  startTimeMtpl?: string
  startTimeMotor?: string
  quoteEntityList?: (Answer & { quoteId: string; cityCode?: string })[]
}

export const quotedSummary = ({ licenseNo = '', moldName, ownerName, createTime }: QuotedCar): Summary => ({
  title: licenseNo,
  facts: [fact('品牌型号', moldName), fact('车主', ownerName), fact('报价日期', createTime?.replace('.0', ''))],
})

export const startFacts = ({ licenseNo, startTimeMtpl, startTimeMotor }: QuotedOffers) => [
  fact('车牌号', licenseNo),
  fact('交强险起保时间', startTimeMtpl || '无'),
  fact('商业险起保时间', startTimeMotor || '无'),
]
