import type { CoverItem, QuoteForm } from '../../src/domain/shie/quoteForm.ts'
import { isNewEnergy } from '../../src/domain/shie/quoteForm.ts'

/** What is asked of one insurer. */
export interface Asked extends QuoteForm {
  extInfo?: { selfPricingCoef?: string; wantDis?: string }
}

/** What a cover costs in a year, before any discount: a fixed part, and a share of what is insured. */
const tariff: Record<string, [fixed: number, share: number]> = {
  10001: [320, 0.0118],
  10002: [850, 0.0002],
  10003: [0, 0.0042],
  80003: [0, 0.003],
  80004: [60, 0],
  80027: [0, 0.01],
  80028: [0, 0.002],
}

function priceOf({ coverageCode, insuredAmount, subsidiary, unitAmount, chargingPostCoverageExtList = [] }: CoverItem) {
  if (subsidiary) return Number(unitAmount) * subsidiary * 0.08
  const [fixed, share] = tariff[coverageCode] ?? [0, 0]
  const posts = chargingPostCoverageExtList.reduce((sum, post) => sum + Number(post.insuredAmount), 0)
  return fixed + share * (Number(insuredAmount ?? 0) + posts)
}

export const inCents = (amount: number) => Math.round(amount * 100) / 100

/**
 * What an insurer wants for a car, and why. Who drove without an accident pays less; three accidents has whoever's plate
 * ends in 3. The agent may ask for another coefficient of the insurer, or for a discount as a whole.
 */
export function priced({ coverageList = [], carInfo, extInfo = {} }: Asked, insurer: number) {
  const claims = carInfo.licenseNo.endsWith('3') ? 3 : 0
  const own = Number(extInfo.selfPricingCoef) || 0.8 + (insurer % 7) * 0.03
  const noClaims = claims ? 1.5 : 0.7
  const discount = Number(extInfo.wantDis) || own * noClaims
  const isCompulsory = ({ coverageCode }: CoverItem) => coverageCode === '10501'

  const factors = [
    { extKey: 'claimTimes', extName: '出险次数', extValue: String(claims) },
    { extKey: 'selfPricingCoef', extName: '自主定价系数', extValue: own.toFixed(2) },
    { extKey: 'ncdCoef', extName: '无赔款优待系数', extValue: noClaims.toFixed(2) },
    { extKey: 'discount', extName: '总折扣', extValue: discount.toFixed(2) },
  ]
  const scores = [
    { extKey: 'trafficCoef', extName: '交通违法系数', extValue: '1.00' },
    { extKey: 'riskScore', extName: '车险评分', extValue: String(60 + (insurer % 30)) },
  ]
  return {
    ciPremium: coverageList.some(isCompulsory) ? (claims ? 1045 : 855) : 0,
    biPremium: inCents(coverageList.reduce((sum, cover) => sum + priceOf(cover), 0) * discount),
    carShipTax: coverageList.some(isCompulsory) && !isNewEnergy(carInfo) ? 300 : 0,
    factors: insurer % 2 ? factors : [...factors, ...scores],
  }
}
