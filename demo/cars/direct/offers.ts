import type { Code } from '../../../src/domain/codes.ts'
import type { CoverEntry, DirectQuote } from '../../../src/domain/directCars/quote.ts'
import type { Agent } from '../../data.ts'
import { newRow, rowsOf, timeText, type Row, type Store } from '../../store.ts'
import { inCents } from '../pricing.ts'

/**
 * What one insurer has been asked for a car and what it wants for it, up to the policy. Its id is the quote's and the
 * policy's: whatever else there is to tell of either is read from here.
 */
export interface DirectOffer extends Row {
  /** Whose prices are asked for together. */
  transId: string
  /** As it came, with the prices. */
  record: DirectQuote
  time: string
  /** Of the policy: 1 in underwriting, 2 to be paid, 3 issued, 4 payment withdrawn, 5 withdrawn, 6 failed, 7 waiting. */
  policyState?: string
  /** "Y": its photos have been looked at. */
  submitFlag?: string
  /** For the underwriters, by what they show. */
  photos?: { id: string; fileType: string; content: Uint8Array }[]
}

/** What a cover costs in a year: a fixed part, and a share of what is insured. */
const tariff: Record<string, [fixed: number, share: number]> = {
  '051050': [1480, 0],
  '051051': [620, 0.0003],
  '051052': [0, 0.0031],
  '051053': [0, 0.0079],
}

function premiumOf({ kindCode, amount, quantity }: CoverEntry) {
  const [fixed, share] = tariff[kindCode] ?? [18, 0.0015]
  return inCents((fixed + share * Number(amount || 0)) * (kindCode === '051058' ? 1 : Math.sqrt(Number(quantity) || 1)))
}

/** The covers with their prices. An insurer refuses cars whose plate ends in 4. */
function priced({ carInfo, carRiskInfos, channelInfo }: DirectQuote): DirectQuote['carRiskInfos'] {
  const { mtplStatus, motorStatus, kindList = [], riskList = [] } = carRiskInfos
  if (carInfo.licenseNo?.endsWith('4')) {
    return { ...carRiskInfos, quoteStatus: 0, quoteMsg: '该车型暂不承保', submitStatus: -1 }
  }
  const factor = 0.8 + (Number(channelInfo.channelCode) % 7) * 0.03
  const kinds = kindList.map((kind) => ({ ...kind, premium: inCents(premiumOf(kind) * factor) }))
  const older = riskList.map((row) => ({ ...row, premium: row.flag ? inCents(190 * factor) : 0 }))
  const covers = kinds.length ? kinds : older
  const motorPremium = motorStatus ? inCents(covers.reduce((sum, { premium }) => sum + Number(premium), 0)) : 0
  const mtplPremium = mtplStatus ? 855 : 0
  const taxPremium = mtplStatus && carInfo.licenseColor !== '52' ? 300 : 0
  return {
    ...carRiskInfos,
    kindList: kinds,
    riskList: older,
    motorPremium,
    mtplPremium,
    taxPremium,
    sumPremium: inCents(motorPremium + mtplPremium + taxPremium),
    quoteStatus: 1,
    quoteMsg: '报价成功',
    submitStatus: -1,
    totalRate: inCents(factor),
    motorRate: '',
    mtplRate: '',
    lastDamMotor: 0,
    lastDamMtpl: 0,
    noDamYearMotor: 2,
    noDamYearMtpl: 2,
  }
}

/** Keeps what each insurer quotes, and gives the number of the request. The newest comes first. */
export function quote(demo: Store, agent: Agent, asked: DirectQuote) {
  const transId = String(++demo.lastId)
  for (const channelCode of asked.channelInfo.channelCode.split(',')) {
    const row = newRow(demo, agent)
    const record: DirectQuote = {
      ...structuredClone(asked),
      isBJ: undefined,
      fromId: row.id,
      quoteId: row.id,
      channelInfo: { channelCode, orderId: `D${row.id}` },
    }
    record.carRiskInfos = priced(record)
    demo.directOffers.unshift({ ...row, transId, record, time: timeText() })
  }
  return transId
}

export const findOffer = (demo: Store, agent: Agent, id: Code) =>
  rowsOf(demo.directOffers, agent).find((offer) => offer.id === String(id))
