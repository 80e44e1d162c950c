import { computed, readonly, shallowRef } from 'vue'
import { networkTimeout, productServer } from '@/config'
import { sameCode } from '@/domain/codes'
import { todayText } from '@/domain/date'
import { withNulls } from '@/domain/json'
import { pause } from '@/domain/timing'
import { readReply } from '@/domain/trial/exchange'
import type { TrialReply } from '@/domain/trial/product'
import { http, RequestFailure, type Envelope } from '@/http'

/** What differs from one place that prices products to another. */
interface Host<Request> {
  /** The price for what was asked last is there. */
  take: (reply: TrialReply, request: Request) => void
  /** There is none, and why: until a later one comes the product can't be sold. */
  miss: (reason: string) => void
  /** Covers the page as long as a price is on its way. */
  during?: (pricing: Promise<unknown>) => unknown
  /** Whether a reply says what is to be paid, where it is no price otherwise. */
  isPrice?: (reply: TrialReply) => boolean
}

/** Gives the price, or why there is none; nothing when the sign-in has ended, and the page with it. */
async function requestPrice(request: object): Promise<{ reply?: TrialReply; reason: string } | undefined> {
  try {
    const address = productServer + '/api/product/productComputeChange'
    const result = await http.post<Envelope<TrialReply>>(address, withNulls(request), {
      timeout: networkTimeout.price,
    })
    if (!result) return
    const { data: envelope, errMsg } = result
    const accepted = sameCode(envelope?.code, 200)
    const reason = accepted ? envelope.data?.validateMsg : envelope?.message || errMsg
    return { reply: accepted ? readReply(envelope.data) : undefined, reason: reason || '保费试算失败，请重试' }
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    return { reason: error.errMsg }
  }
}

/**
 * Prices one product, as often as it changes. Only what was asked last counts: a price or a failure that still comes for
 * an earlier state of the product is dropped.
 */
export function useTrial<Request extends object>({ take, miss, during, isPrice = () => true }: Host<Request>) {
  /** The last trial got no price. */
  const missed = shallowRef(false)
  /** The newest trial, until it has ended. */
  const underWay = shallowRef<Promise<void>>()
  /** Nobody waits for the reply to that trial any more. */
  let supersede = () => {}
  let asked = 0
  /** How to ask for the last price, and on which day that was. */
  let last: { prepare: () => Request | undefined; day: string } | undefined
  let covered = false

  /**
   * The product has changed. `prepare` tells after the delay what the service is to be asked with; nothing when there is
   * no price for these choices, and then none that was asked for before counts either.
   */
  function price(prepare: () => Request | undefined, delay = 0) {
    missed.value = false
    last = { prepare, day: todayText() }
    const turn = ++asked
    const isNewest = () => turn === asked
    supersede()
    const superseded = new Promise<void>((resolve) => (supersede = resolve))
    const ended = Promise.race([exchange(prepare, delay, isNewest), superseded])
    underWay.value = ended.finally(() => isNewest() && (underWay.value = undefined))
  }

  async function exchange(prepare: () => Request | undefined, delay: number, isNewest: () => boolean) {
    // Without a delay as well: a tap that leaves a field reaches what it was meant for before the page is covered.
    await pause(delay)
    const request = isNewest() && prepare()
    if (!request) return
    cover()
    const outcome = await requestPrice(request)
    if (!outcome || !isNewest()) return
    const { reply, reason } = outcome
    if (reply && isPrice(reply)) return take(reply, request)
    missed.value = true
    miss(reason)
  }

  /** Until the newest trial has ended, however many there are by then. */
  function cover() {
    if (covered || !during) return
    covered = true
    during(untilSettled().finally(() => (covered = false)))
  }

  async function untilSettled() {
    while (underWay.value) await underWay.value
  }

  return {
    price,
    /** A price is on its way. */
    pending: computed(() => underWay.value !== undefined),
    missed: readonly(missed),
    /** Asks again for the price that didn't come. */
    repeat: () => missed.value && price(last!.prepare),
    /**
     * Ends when no price is on its way any more; nothing when none is. One of another day is asked for anew: overnight
     * people grow older.
     */
    settled() {
      if (last && last.day !== todayText()) price(last.prepare)
      return underWay.value && untilSettled()
    },
  }
}
