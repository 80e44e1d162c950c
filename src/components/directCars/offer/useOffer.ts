import { shallowReactive } from 'vue'
import { carServer, serviceRoot } from '@/config'
import { sameCode } from '@/domain/codes'
import { wholeQuote, type DirectQuote, type Persons } from '@/domain/directCars/quote'
import { offerFault } from '@/domain/directCars/starts'
import { oneAtATime } from '@/domain/timing'
import { directQuote } from '@/handover'
import { http, succeeded, type Envelope } from '@/http'
import { navigateTo, switchTab } from '@/navigator'
import type { Page } from '@/page'
import { toast } from '@/prompts'
import { homePage } from '@/routes'
import { shareLink } from '@/sharing'
import { keepPersons, personsBelow } from '../persons/keepPersons'

export type Offer = ReturnType<typeof useOffer>

const address = carServer + '/query/selectQuoteInfo'

/** What an insurer offers for a car, and where the agent goes on: to the customer, to underwriting, or to other covers. */
export function useOffer(page: Page, coversPage: string) {
  const { quoteId = '' } = page.query
  /** The persons as the agent has named them for it and then come back: the service may not know them yet. */
  let entered: Persons | undefined
  /** The agent has gone on with it: it may be underwritten by now. */
  let isTakenUp = false
  let latest = 0

  const offer = shallowReactive({
    state: 'loading' as 'loading' | 'failed' | 'ready',
    quote: wholeQuote(),

    /** Without a price there is nothing to tell the customer, or to apply for. */
    get isPriced() {
      return Number(offer.quote.carRiskInfos.sumPremium ?? 0) !== 0
    },

    async load() {
      const request = ++latest
      // Who has only taken a phone call goes on with what is there.
      const mayStay = offer.state === 'ready' && !isTakenUp
      const asked = succeeded(http.get<Envelope<Partial<DirectQuote>>>(address, { quoteId }))
      const reply = await (mayStay ? asked : page.during(asked))
      if (request !== latest) return
      if (reply?.data) offer.quote = { ...wholeQuote(reply.data), quoteId }
      if (mayStay) return
      offer.state = reply?.data ? 'ready' : 'failed'
      isTakenUp = false
    },

    share: () =>
      shareLink(page, {
        href: `${serviceRoot}/norvane/fenxiang/index.html?quoteId=${quoteId}`,
        title: 'Tellivo',
        summary: '让保险更简单更快捷',
      }),

    apply: oneAtATime()(async () => {
      const covers = offer.quote.carRiskInfos
      if (!sameCode(covers.quoteStatus, 1)) return toast('报价成功后才能投保')
      const fault = offerFault(covers)
      if (fault) return page.tell(fault)
      if (!(await page.ask({ text: '出单后无法修改险种信息' }))) return
      directQuote.offer.write(withPersons())
      isTakenUp = true
      navigateTo('/pages/index/insurer_1')
    }),

    /** Goes on where the agent left an offer that is underwritten. */
    pay() {
      directQuote.offer.write(offer.quote)
      isTakenUp = true
      navigateTo('/pages/index/tsCarInfo')
    },

    quoteAgain() {
      const isKnown = Boolean(offer.quote.carInfo.engineNo)
      const next = isKnown ? directQuote.toCover : directQuote.found
      next.write(withPersons())
      navigateTo(isKnown ? `${coversPage}?icod=1` : '/pages/index/perfectTravelInfo')
    },
  })

  /** An insurer that asks for the persons last may have been told them already, for the offer before this one. */
  function withPersons(): DirectQuote {
    const served = offer.quote.carPersonInfo
    const known = served.ownerPhone ? served : { ...served, ...personsBelow(page) }
    return { ...offer.quote, carPersonInfo: entered ?? known }
  }

  keepPersons(page, (persons) => void (entered = persons))
  // Whoever comes back from its payment has had it underwritten.
  page.onShow(() => void offer.load())
  page.onBarButton(() => switchTab(homePage))
  return offer
}
