import { chromium } from 'playwright-core'
import type { TestProject } from 'vitest/node'
import { browserPath } from '../../scripts/browser.ts'

declare module 'vitest' {
  interface ProvidedContext {
    chromium: string
  }
}

/** One Chromium for all test files, which connect to it. */
export default async function startChromium({ provide }: TestProject) {
  const server = await chromium.launchServer({ executablePath: browserPath() })
  provide('chromium', server.wsEndpoint())
  return () => server.close()
}
