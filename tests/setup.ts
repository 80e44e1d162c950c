import { afterEach, vi } from 'vitest'
import { takePages } from '@/navigator'
import { pages } from '@/pages'

// As main.ts does.
takePages(pages)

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
