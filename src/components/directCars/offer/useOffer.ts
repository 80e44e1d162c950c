import { computed, reactive } from 'vue'
import { useRecord } from '@/components/useRecord'
import { serviceRoot } from '@/config'
import { sameCode } from '@/domain/codes'
import { wholeQuote, type DirectQuote, type Persons } from '@/domain/directCars/quote'
import { offerFault } from '@/domain/directCars/starts'
import { oneAtATime } from '@/domain/timing'
import { directQuote, notes } from '@/handover'
import { navigateTo, switchTab } from '@/navigator'
import type { Page } from '@/page'
import { toast } from '@/prompts'
import { homePage } from '@/routes'
import { carService } from '@/services'
import { shareLink } from '@/sharing'
import { keepPersons, personsBelow } from '../persons/keepPersons'

export type Offer = ReturnType<typeof useOffer>

/** What an insurer offers for a car, and where the agent goes on: to the customer, to underwriting, or to other covers. */
export function useOffer(page: Page, coversPage: string) {
  const { quoteId = '' } = page.query
  /** The persons as the agent has named them for it and then come back: the service may not know them yet. */
  let entered: Persons | undefined

  const { data, state, load, outdate, renew } = useRecord(async () => {
    const reply = await carService(page).get<Partial<DirectQuote>>('/query/selectQuoteInfo', { quoteId })
    const quote = reply?.data && { ...wholeQuote(reply.data), quoteId }
    const { submitStatus } = quote?.carRiskInfos ?? {}
    // An underwriter looks at it, or may have when the agent heard nothing: it is a policy already.
    const isUnheard = directQuote.underwritten.read() === quoteId
    if (sameCode(submitStatus, 2) || (isUnheard && sameCode(submitStatus, 1))) notes.issued.keep(quoteId, 'unclear')
    return quote
  })

  const offer = reactive({
    data,
    state,
    load,
    quote: computed(() => data.value ?? wholeQuote()),

    /** Without a price there is nothing to tell the customer, or to apply for. */
    get isPriced() {
      return Number(offer.quote.carRiskInfos.sumPremium ?? 0) !== 0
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
      outdate()
      navigateTo('/pages/index/insurer_1')
    }),

    /** Goes on where the agent left an offer that is underwritten. */
    pay() {
      directQuote.offer.write(offer.quote)
      outdate()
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
  page.onShow(() => renew(page))
  page.onBarButton(() => switchTab(homePage))
  return offer
}
