import { isCount } from '@/domain/directCars/customers'
import { isTaken, isWaived, originOf } from '@/domain/directCars/olderCovers'
import type { Car, Covers, DirectQuote, LegacyCover } from '@/domain/directCars/quote'
import { fact, type Fact } from '@/domain/facts/fact'
import { coverAmount } from '@/domain/money'

/* What is known of a car and its policy of last year. */

export const carFacts = ({ moldName, carVin, engineNo, registerDate, ownerName }: Partial<Car>): Fact[] => [
  fact('品牌型号', moldName),
  fact('车架号', carVin, 'code'),
  fact('发动机号', engineNo, 'code'),
  fact('注册日期', registerDate),
  fact('车主姓名', ownerName),
]

/** How many days it has left, or how it stands. */
const expiry = (status: Covers['policyStatus']) => fact(isCount(status) ? '倒计时(天)' : '保单状态', status)

export function policyFacts({ carRiskInfos, channelInfo }: DirectQuote): Fact[] {
  const { policyStatus, endTimeMotor, endTimeMtpl, motorNo, mtplNo } = carRiskInfos
  const facts = [
    expiry(policyStatus),
    fact('上年投保公司', channelInfo.channelName),
    fact('商业险到期时间', endTimeMotor),
    fact('交强险到期时间', endTimeMtpl),
    fact('商业险保单号', motorNo, 'code'),
    fact('交强险保单号', mtplNo, 'code'),
  ]
  return facts.filter(({ value }) => value)
}

function extentOf(cover: LegacyCover) {
  const waiver = isWaived(cover) ? '（不计免赔）' : ''
  return [coverAmount(cover.amt), originOf(cover)].filter(Boolean).join(' ') + waiver
}

/** The covers that were taken, each with its extent. */
export const policyCovers = ({ mtplNo, riskList = [] }: Covers): string[][] => [
  ...(mtplNo ? [['交强险/车船税', '投保']] : []),
  ...riskList.filter(isTaken).map((cover) => [cover.name, extentOf(cover)]),
]

/** A look-up that found no policy's number gives its covers without heads. */
export const coverHeads = ({ UserInfo }: DirectQuote) =>
  UserInfo && !UserInfo.ForceNo && !UserInfo.BizNo ? [] : ['险种', '保额/责任限额']
