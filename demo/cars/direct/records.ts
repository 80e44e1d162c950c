import { Hono } from 'hono'
import type { Answer, QuotedCar, QuotedOffers } from '../../../src/domain/directCars/quoted.ts'
import type { Agent } from '../../data.ts'
import { ok, paged, readForm, refuse, signedIn } from '../../http.ts'
import { rowsOf, type Store } from '../../store.ts'
import type { DirectOffer } from './offers.ts'

const answerOf = ({ record: { channelInfo, carRiskInfos } }: DirectOffer): Answer => ({
  channelCode: channelInfo.channelCode,
  quoteStatus: carRiskInfos.quoteStatus,
  sumPremium: carRiskInfos.sumPremium,
})

/** By their request, which stands for all of them. */
function requests(demo: Store, agent: Agent) {
  const byRequest = new Map<string, DirectOffer[]>()
  for (const offer of rowsOf(demo.directOffers, agent)) {
    byRequest.set(offer.transId, [...(byRequest.get(offer.transId) ?? []), offer])
  }
  return byRequest
}

function rowOf(offers: DirectOffer[]): QuotedCar {
  const [{ transId, time, record }] = offers
  const { licenseNo, moldName, ownerName } = record.carInfo
  const quoteResultInfoList = offers.map(answerOf)
  return { quoteId: transId, licenseNo, moldName, ownerName, createTime: `${time}.0`, quoteResultInfoList }
}

function offersIn(offers: DirectOffer[]): QuotedOffers {
  const [{ record }] = offers
  const { startTimeMtpl, startTimeMotor } = record.carRiskInfos
  const { licenseNo, cityCode } = record.carInfo
  const quoteEntityList = offers.map((offer) => ({ ...answerOf(offer), quoteId: offer.id, cityCode }))
  return { licenseNo, startTimeMtpl, startTimeMotor, quoteEntityList }
}

/** What the agent has had quoted. */
export function records(demo: Store) {
  const guard = signedIn(demo)
  return new Hono()
    .post('/query/selectCustomerList', guard, async (c) => {
      const { licenseNo = '', startDate, endDate, ...paging } = await readForm(c)
      const rows = [...requests(demo, c.var.agent).values()]
        .map(rowOf)
        .filter((row) => row.licenseNo?.includes(licenseNo.toUpperCase()))
        .filter(({ createTime = '' }) => !startDate || (startDate <= createTime && createTime.slice(0, 10) <= endDate))
      return paged(rows, paging)
    })

    .get('/query/selectOneQuote', guard, (c) => {
      const offers = requests(demo, c.var.agent).get(c.req.query('quoteId') ?? '')
      return offers ? ok([offersIn(offers)]) : refuse('没有查询到报价')
    })

    .get('/query/deleteOneQuote', guard, (c) => {
      const offers = requests(demo, c.var.agent).get(c.req.query('quoteId') ?? '')
      if (!offers) return refuse('没有查询到报价')
      if (offers.some(({ policyState }) => policyState)) return refuse('已投保的报价不能删除')
      demo.directOffers = demo.directOffers.filter((offer) => !offers.includes(offer))
      return ok()
    })
}
