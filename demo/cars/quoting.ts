import { setTimeout as pause } from 'node:timers/promises'
import { Hono } from 'hono'
import { addDays, todayText } from '../../src/domain/date.ts'
import type { QuoteForm } from '../../src/domain/shie/quoteForm.ts'
import type { Agent } from '../data.ts'
import { ok, readJson, refuse, signedIn } from '../http.ts'
import { findRow, newRow, rowsOf, timeText, type Store } from '../store.ts'
import { challengeTo } from './challenge.ts'
import { packageOf } from './packages.ts'
import { priced, type Asked } from './pricing.ts'
import { insurerOf, quotesOfOrder, rowOf, type CarQuote } from './quoted.ts'

/** Doesn't take any car. */
const refusing = 9807
/** Wants a code before it quotes for an agent the first time. */
const guarded = 9810

/** Those that the agent may take back: nobody has paid yet. */
const open = [2, 22, 23, 30]

/** Insurers quote one after the other, within some seconds. Only `npm start` has the time. */
const pace = import.meta.env?.MODE === 'development' ? 300 : 0

/** Damage is covered up to the car's price, unless the agent has named another amount. */
const withAmounts = ({ coverageList = [], ...form }: Asked): Asked => ({
  ...form,
  coverageList: coverageList.map((cover) =>
    cover.coverageCode === '10001' ? { insuredAmount: String(form.carInfo.carPrice), ...cover } : cover,
  ),
})

/** Quotes, and what the insurers quoted before. */
export function quoting(demo: Store) {
  const knows = (agent: Agent) =>
    rowsOf(demo.carQuotes, agent).some((quote) => insurerOf(quote).companyCode === guarded)

  async function answer(agent: Agent, asked: Asked, configId: number, rpaCode?: string) {
    const form = withAmounts(asked)
    const quote: CarQuote = {
      ...newRow(demo, agent),
      orderId: '',
      configId,
      form,
      status: 2,
      remark: '',
      photos: {},
      ciPremium: 0,
      biPremium: 0,
      carShipTax: 0,
      factors: [],
      priceTime: '',
    }
    const insurer = insurerOf(quote)?.companyCode
    if (!insurer) return refuse('保司账号不存在')
    await pause(pace * ((insurer * 7) % 20))
    const challenge = insurer === guarded && !knows(agent) && challengeTo(demo, agent, rpaCode)
    if (challenge) return challenge

    quote.orderId = `C${quote.id}`
    quote.priceTime = timeText()
    if (insurer === refusing) Object.assign(quote, { status: 9, remark: '该车型暂不承保，请选择其他保险公司' })
    else Object.assign(quote, priced(form, insurer))
    demo.carQuotes.unshift(quote)
    return ok(rowOf(quote))
  }

  return new Hono()
    .use(signedIn(demo))

    .post('/quote', async (c) => {
      const { configId, rpaCode, ...form } = await readJson<Asked & { configId: number; rpaCode?: string }>(c)
      return answer(c.var.agent, form, Number(configId), rpaCode)
    })

    .post('/fastQuote', async (c) => {
      const { comboId, rpaCode, ...form } = await readJson<QuoteForm & { comboId: number; rpaCode?: string }>(c)
      const { insurer, covers } = packageOf(Number(comboId))
      const tomorrow = addDays(todayText(), 1)
      const asked = { ...form, coverageList: covers, ciBeginDate: tomorrow, biBeginDate: tomorrow }
      return answer(c.var.agent, asked, insurer.defaultAccountInfo.apiConfigId, rpaCode)
    })

    .get('/histroyList', (c) => {
      const { orderId, companyCode } = c.req.query()
      const quotes = quotesOfOrder(demo, c.var.agent, orderId).map(rowOf)
      return ok(quotes.filter(({ supplierId }) => !companyCode || String(supplierId) === companyCode))
    })

    .post('/repeal', async (c) => {
      const { priceItemId } = await readJson(c)
      const quote = findRow(demo.carQuotes, c.var.agent, String(priceItemId))
      if (!quote) return refuse('报价不存在')
      if (!open.includes(quote.status)) return ok({ resultCode: 1 })
      Object.assign(quote, { status: -1, remark: '业务员已撤回' })
      return ok({ resultCode: 0 })
    })
}
