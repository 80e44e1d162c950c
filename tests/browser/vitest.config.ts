import { defineConfig } from 'vitest/config'

/** Drives the built app: `npm run build` comes first. */
export default defineConfig({
  test: {
    silent: 'passed-only',
    include: ['tests/browser/*.test.ts'],
    globalSetup: 'tests/browser/chromium.ts',
    // Every step has its own, shorter limit: this one is for slow machines.
    testTimeout: 600_000,
    expect: { poll: { timeout: 60_000 } },
  },
})
