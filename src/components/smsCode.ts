import { ref } from 'vue'
import type { Page } from '@/page'

const pauseBetweenCodes = 120_000

export type SmsCode = ReturnType<typeof useSmsCode>

/**
 * A code sent to somebody's phone, and the wait before another one may be asked for. `request` has the code sent and
 * gives something when that was done. Shown by `SmsCodeButton`.
 */
export function useSmsCode(page: Page, request: () => Promise<unknown>) {
  /** Whether a code was sent since the page was opened. */
  const sent = ref(false)
  const requesting = ref(false)
  const secondsLeft = ref(0)
  let nextCodeAt = 0
  let ticking: ReturnType<typeof setInterval>

  /** By the clock: the phone stops the ticks while the app is in the background. */
  function tick() {
    secondsLeft.value = Math.max(0, Math.round((nextCodeAt - Date.now()) / 1000))
    if (!secondsLeft.value) clearInterval(ticking)
  }

  /** Begins the wait, also for a code that another request had sent. */
  function begin() {
    sent.value = true
    nextCodeAt = Date.now() + pauseBetweenCodes
    clearInterval(ticking)
    ticking = setInterval(tick, 1000)
    tick()
  }

  async function get() {
    if (requesting.value || secondsLeft.value) return
    requesting.value = true
    const done = await request().finally(() => (requesting.value = false))
    if (done) begin()
  }

  page.onUnload(() => clearInterval(ticking))

  return { sent, requesting, secondsLeft, begin, get }
}
