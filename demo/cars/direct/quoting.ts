import { Hono } from 'hono'
import { addDays, todayText } from '../../../src/domain/date.ts'
import type { CheckCodes } from '../../../src/domain/directCars/checkCodes.ts'
import { wholeQuote, type DirectQuote } from '../../../src/domain/directCars/quote.ts'
import { ok, readJson, refuse, signedIn } from '../../http.ts'
import { rowsOf, type Store } from '../../store.ts'
import { askCodes } from './checkCodes.ts'
import { lookUp } from './found.ts'
import { findOffer, quote } from './offers.ts'

/** What `premiumCal` is sent: the parts of a quote, as one insurer calls them. */
interface Calculation extends CheckCodes {
  cityCode: string
  riskInfo: DirectQuote['carRiskInfos']
  vehicle: DirectQuote['carInfo']
  yzVehicle: DirectQuote['yzVehicle']
}

/** Quotes: asked for, priced, and told again. */
export function quoting(demo: Store) {
  const guard = signedIn(demo)
  const quoteOf = new Hono()
  for (const path of ['/quote/postPrice', '/chengtai/ctqueryQuote', '/bohaiChannel/quato', '/zhufeng/sendOffer']) {
    quoteOf.post(path, guard, async (c) => {
      const asked = wholeQuote(await readJson<DirectQuote>(c))
      return asked.carInfo.licenseNo ? ok(quote(demo, c.var.agent, asked)) : refuse('车牌号码不能为空')
    })
  }

  return (
    quoteOf
      .post('/yzChannel/premiumCal', guard, async (c) => {
        const { vehicle, yzVehicle, riskInfo, ...answers } = await readJson<Calculation>(c)
        const isInsured = lookUp(demo, c.var.agent, vehicle.licenseNo ?? '').businessStatus === 1
        const questions = isInsured && askCodes(demo, c.var.agent, riskInfo, answers)
        if (questions) return ok(questions)
        const parts = { carInfo: vehicle, yzVehicle, carRiskInfos: riskInfo, channelInfo: { channelCode: '7' } }
        return ok({ id: quote(demo, c.var.agent, wholeQuote(parts)) })
      })

      // Of the model alone, before the covers are asked for.
      .post('/quote/getPrice', guard, async (c) => {
        const { carInfo } = await readJson<DirectQuote>(c)
        const start = `${addDays(todayText(), 2)} 00:00:00`
        const carRiskInfo = carInfo.purchasePrice
          ? { quoteStatus: 1, quoteMsg: '车型可以投保', endTimeMotor: start, endTimeMtpl: start }
          : { quoteStatus: 0, quoteMsg: '该车型没有价格，请重新选择' }
        return ok({ carRiskInfo })
      })

      .post('/quote/getPriceInfo', guard, async (c) => {
        const { transId, channelInfo } = await readJson<{ transId: string; channelInfo: { channelCode: string } }>(c)
        const offer = rowsOf(demo.directOffers, c.var.agent).find(
          (offer) => offer.transId === transId && offer.record.channelInfo.channelCode === channelInfo.channelCode,
        )
        return offer ? ok({ ...offer.record, businessStatus: 1 }) : refuse('没有查询到报价')
      })

      .get('/query/selectQuoteInfo', guard, (c) => {
        const offer = findOffer(demo, c.var.agent, c.req.query('quoteId'))
        return offer ? ok(offer.record) : refuse('没有查询到报价')
      })
  )
}
