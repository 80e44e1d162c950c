import { afterEach, beforeAll, vi } from 'vitest'
import { takePages } from '@/navigator'
import { pages } from '@/pages'
import { dismissDialog, tell } from '@/prompts'

// As main.ts does.
takePages(pages)

/** The first dialog of a file opens as fast as the others: its code is there. Most files put one in its place. */
beforeAll(async () => {
  tell('').catch(() => {})
  await vi.dynamicImportSettled()
  dismissDialog()
  vi.clearAllMocks()
})

/** What a test puts in the place of the clock, of globals, settings and methods ends with it. */
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
  vi.restoreAllMocks()
})

/** What a busy machine does late is no fault: a test waits ten seconds for it. */
const { waitFor } = vi
vi.waitFor = (check, options) =>
  waitFor(check, { timeout: 10_000, interval: 5, ...(typeof options === 'number' ? { timeout: options } : options) })
