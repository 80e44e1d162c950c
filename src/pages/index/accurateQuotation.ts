import { shallowReactive } from 'vue'
import { carServer } from '@/config'
import { priceIn, type Price } from '@/domain/directCars/prices'
import type { PriceQuery } from '@/domain/directCars/requests'
import { readJson } from '@/domain/json'
import { exchange, parseBody } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { session } from '@/session'

interface Row {
  code: string
  /** Missing while the insurer is asked. */
  price?: Price
}

/** Insurers need a moment before there is anything to ask for. */
const headStart = 1000

/** The prices of all insurers that were asked, each as it comes. */
export function usePrices(page: Page) {
  const query = readJson(page.query.data || '{}') as Partial<PriceQuery>
  const { cityCode, licenseNo, fromId, transId, list = [] } = query
  const rows = list.map(({ source }) => shallowReactive<Row>({ code: source }))

  /** A refusal, whatever its reason, concerns one insurer only. */
  async function ask(row: Row) {
    row.price = undefined
    const body = JSON.stringify({
      channelInfo: { channelCode: row.code },
      carInfo: { cityCode, licenseNo },
      fromId,
      transId,
    })
    const headers = { token: session.token, 'Content-type': 'application/json' }
    const reply = await exchange(`${carServer}/quote/getPriceInfo`, { method: 'POST', headers, body }).catch(
      () => undefined,
    )
    row.price = priceIn(reply && parseBody(reply.text))
  }

  page.onLoad(() => void setTimeout(() => rows.forEach(ask), headStart))

  const open = ({ price }: Row) =>
    navigateTo('/pages/index/InsuranceCompanyOfferDetailsNew', { quoteId: price!.quoteId })

  return { query, rows, ask, open }
}
