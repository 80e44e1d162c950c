import type { DirectQuote } from './quote'

/** What the page with the prices asks for: one row for each insurer. */
export interface PriceQuery {
  cityCode?: string
  licenseNo?: string
  list: { QuoteGroup: string; source: string; SubmitGroup?: string; channelName?: string }[]
  NextForceStartDate: string
  NextBusinessStartDate: string
  fromId: DirectQuote['fromId']
  /** What the service calls the request whose prices are asked for. */
  transId: unknown
}

/** An insurer that can be asked together with others. */
export interface InsurerRow {
  source: string
  channelName?: string
  /** It is asked for its price in any case. */
  SubmitGroup?: string
  isChosen?: boolean
}

/** Whose prices are asked for: first those that always are. */
export function chosenInsurers(rows: InsurerRow[]): PriceQuery['list'] {
  const always = rows.filter(({ SubmitGroup }) => SubmitGroup)
  const chosen = rows.filter(({ SubmitGroup, isChosen }) => !SubmitGroup && isChosen)
  return [...always, ...chosen].map(({ source, channelName, SubmitGroup }) => ({
    source,
    channelName,
    QuoteGroup: source,
    ...(SubmitGroup && { SubmitGroup: source }),
  }))
}

export function priceQuery(quote: DirectQuote, transId: unknown): PriceQuery {
  const { carInfo, carRiskInfos, fromId } = quote
  const { channelCode } = quote.channelInfo
  return {
    cityCode: carInfo.cityCode,
    licenseNo: carInfo.licenseNo,
    list: [{ QuoteGroup: channelCode, source: channelCode }],
    NextForceStartDate: carRiskInfos.startTimeMtpl ?? '',
    NextBusinessStartDate: carRiskInfos.startTimeMotor ?? '',
    fromId,
    transId,
  }
}

/** None of the questions that an insurer may ask has an answer yet. */
export const unanswered = { motorAnswer: '', mtplAnswer: '', renewalFlag: '' }

/** What an insurer is told for a quote. The older cover page fills `riskList` and leaves no `kindList`. */
export function quoteRequest({ fromId, channelInfo, carInfo, carPersonInfo, carRiskInfos }: DirectQuote) {
  const { motorStatus, mtplStatus, startTimeMotor, startTimeMtpl, riskList, kindList } = carRiskInfos
  const { safeList = [], pileInfoList = [] } = carRiskInfos
  const kinds = kindList
    ? { kindList, safeList, pileInfoList }
    : { riskList, kindList: [], safeList: [], pileInfoList: [] }
  const covers = { motorStatus, mtplStatus, startTimeMotor, startTimeMtpl, ...kinds, ...unanswered }
  return { fromId, channelInfo, carInfo, carPersonInfo, carRiskInfos: covers }
}
