import { shallowReactive } from 'vue'
import { carServer } from '@/config'
import { sameCode } from '@/domain/codes'
import { obstacleTo } from '@/domain/shie/obstacles'
import { applicantOf, emptyQuoteForm, type QuoteForm, type Vehicle } from '@/domain/shie/quoteForm'
import type { ChosenInsurer, ChosenPackage, QuoteRow } from '@/domain/shie/quotes'
import type { Repeat } from '@/domain/shie/requests'
import { isOver, isQuoted } from '@/domain/shie/states'
import { carQuote, carSettings } from '@/handover'
import { http, RequestFailure, type Envelope, type Result } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { standingOf } from './earlierQuotes'
import type { Challenge } from './relay'
import { withdraw } from './withdraw'

/** Whom the board asks, and what. */
export interface Inquiry {
  asked: ChosenInsurer | ChosenPackage
  name: string
  car: Vehicle
  /** Made for every request: some cover may begin at once. */
  body: () => Record<string, unknown>
}

/** An insurer's place on the board. Only its own card is drawn anew when the reply comes. */
export interface BoardCard extends Inquiry {
  state: 'quoting' | 'quoted' | 'failed'
  quote?: QuoteRow
  /** Why there is no price. */
  message?: string
  /** The platform wants a code first. */
  challenge?: Challenge
}

/** What the platform may say to a quote. */
type Answer = Partial<QuoteRow> & Partial<Challenge>

export type QuoteBoard = ReturnType<typeof useQuoteBoard>

/**
 * Asks all insurers at once, each for its own card. The cards of a batch go with it: what comes late for them is seen by
 * nobody.
 */
export function useQuoteBoard(
  page: Page,
  path: 'quote' | 'fastQuote',
  inquiries: (form: QuoteForm, repeat: Repeat) => Inquiry[],
) {
  const storedForm = () => carQuote.form.read() ?? emptyQuoteForm()

  const board = shallowReactive({
    form: storedForm(),
    cards: [] as BoardCard[],
    /** The first card has ended, however it did: the agent may go back to the form. */
    hasAnswer: false,
    /** The card for which a code is being typed. */
    challenged: undefined as BoardCard | undefined,

    start(repeat: Repeat = {}) {
      board.form = storedForm()
      const asked = inquiries(board.form, repeat)
      board.cards = asked.map((inquiry) => shallowReactive<BoardCard>({ ...inquiry, state: 'quoting' }))
      board.cards.forEach(board.quote)
    },

    /** Asks for one card, also once more: with what it was asked before. */
    async quote(card: BoardCard) {
      Object.assign(card, { state: 'quoting', quote: undefined, message: undefined, challenge: undefined })
      try {
        const result = await http.post<Envelope<Answer | undefined>>(`${carServer}/shie/api/${path}`, card.body())
        if (!result) return
        Object.assign(card, outcomeOf(result))
      } catch (error) {
        if (!(error instanceof RequestFailure)) throw error
        Object.assign(card, { state: 'failed', message: error.errMsg })
      }
      board.hasAnswer = true
    },

    askCode: (card: BoardCard) => void (board.challenged = card),
    closeCode: () => void (board.challenged = undefined),
    submitCode(rpaCode: string) {
      board.closeCode()
      board.start({ rpaCode })
    },

    /** Goes on to underwriting. Where the platform has told no insurers, nothing is known against it. */
    underwrite(card: BoardCard) {
      const row = rowOf(card)
      const insurers = carSettings.insurers.read() ?? []
      const obstacle = insurers.length && obstacleTo(row, insurers)
      if (obstacle) return page.tell(obstacle, '提示')
      carQuote.row.write(row)
      navigateTo('/pages/shie/underdetails/underdetails?state=1')
    },

    async takeBack(card: BoardCard) {
      const quote = card.quote!
      const withdrawn = { status: -1, statusDesc: '已撤回' }
      const standing = (await withdraw(page, quote)) ? withdrawn : await standingOf(quote)
      if (!standing) return
      const { status, statusDesc } = standing
      Object.assign(card, { state: isOver(status) ? 'failed' : 'quoted', quote: { ...quote, status, statusDesc } })
    },

    openHistory({ quote }: BoardCard) {
      const { licenseNo } = board.form.carInfo
      const applicantName = applicantOf(board.form)
      navigateTo('/pages/shie/orderItem', { orderId: String(quote!.orderId), licenseNo, applicantName })
    },

    changeForm: () => navigateTo('/pages/shie/collectVehicleInfo?dataEmit=1'),
    changeCovers: () => navigateTo('/pages/shie/converage'),
  })

  page.onLoad(() => board.start())
  page.onBackPress(() => {
    navigateTo('/pages/shie/order/order')
    return true
  })

  return board
}

/** What a reply makes of a card. */
function outcomeOf({ state, data: reply, errMsg }: Result<Envelope<Answer | undefined>>): Partial<BoardCard> {
  const { code, message, data } = reply ?? {}
  const isKnown = state === 200 && (sameCode(code, 200) || sameCode(code, 1000))
  if (!isKnown || !data) return { state: 'failed', message: message || errMsg }
  const outcome = isQuoted(data.status) ? 'quoted' : 'failed'
  if (sameCode(code, 200)) return { state: outcome, quote: data as QuoteRow, message: data.quoteMsg }
  // With a price there is nothing to be challenged; the price itself has to be asked for once more.
  return outcome === 'quoted' ? { state: outcome } : { state: outcome, message, challenge: data as Challenge }
}

/** The quote as the pages behind the board take it: with what was asked, and under the insurer's name in any case. */
function rowOf({ asked, name, quote }: BoardCard): QuoteRow {
  const { supplierName, companyLogoUrl } = quote!
  return {
    ...asked,
    ...quote!,
    supplierName: supplierName || name,
    companyLogoUrl: companyLogoUrl || asked.companyLogoUrl,
  }
}
