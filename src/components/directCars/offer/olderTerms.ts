import { sameCode } from '@/domain/codes'
import type { BoughtCover } from '@/domain/directCars/covers'
import { isTaken, isWaived, originOf } from '@/domain/directCars/olderCovers'
import type { Covers, LegacyCover } from '@/domain/directCars/quote'
import { shortAmount } from '@/domain/money'

/* The covers of an offer as the older pages know them. */

const extent = (amount: LegacyCover['amt']) => (sameCode(amount, 1) ? '投保' : String(shortAmount(amount) ?? ''))

const inOneLine = (texts: string[]) => texts.join('、').replaceAll('(0)', '')

export const coversText = ({ riskList = [] }: Covers) =>
  inOneLine(riskList.filter(isTaken).map((cover) => `${cover.name}(${originOf(cover) || extent(cover.amt)})`))

const waiversText = (covers: LegacyCover[]) =>
  inOneLine(
    covers.filter(isWaived).map(({ name, kindAmt, kindPremium }) => {
      const amount = sameCode(kindAmt, 1) ? '投保' : (kindAmt ?? '')
      return `${name}不计免赔(${amount})${kindPremium ?? ''}`
    }),
  )

function coverOf(cover: LegacyCover): BoughtCover {
  const origin = originOf(cover)
  // A repair shop costs a share besides.
  const share = sameCode(cover.type, 11) && cover.amt ? `${cover.amt}%` : ''
  const amount = sameCode(cover.amt, 0) ? '' : extent(cover.amt)
  return {
    name: cover.name,
    subtitle: '',
    extent: origin ? origin + share : amount,
    premium: String(cover.premium || 0),
  }
}

/** What was taken, and what is paid for without a deductible. */
export const olderCovers = ({ riskList = [], buJiMianSumPremium }: Covers): BoughtCover[] => [
  ...riskList.filter(isTaken).map(coverOf),
  { name: '不计免赔', subtitle: waiversText(riskList), extent: '', premium: String(buJiMianSumPremium || 0) },
]
