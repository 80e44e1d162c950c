import type { Page } from '@/page'

interface Doubt {
  /** What the agent is told. */
  text: string
  /** Names the button that leads to where the record would be. */
  look: string
  again: string
}

/**
 * Keeps a new record from being stored twice: one whose reply was lost may be stored already. `isLost` tells so where
 * that outlives the page.
 */
export function useAttempts(page: Page, { text, look, again }: Doubt, isLost = () => false) {
  let doubtful = false

  return {
    /** Whether the agent would rather look first than send it again. */
    looksFirst: async () => (doubtful || isLost()) && !(await page.ask({ text, buttons: [look, again] })),
    watch<Reply>(call: Promise<Reply>) {
      call.then(
        () => (doubtful = false),
        () => (doubtful = true),
      )
      return call
    },
  }
}
