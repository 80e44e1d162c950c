import { ref, shallowRef } from 'vue'
import type { Page } from '@/page'

/**
 * One record that a page shows. `ask` gives what the page makes of the reply, or nothing when it failed, which the agent
 * has been told. What has come stays until another record has; only the newest request counts:
 *
 *   const policy = useRecord(async () => (await productService(page).get<Policy>(address, { id }))?.data)
 */
export function useRecord<Data>(ask: () => Promise<Data | undefined>) {
  const data = shallowRef<Data>()
  const state = ref<'loading' | 'failed' | 'ready'>('loading')
  let latest = 0

  async function load() {
    const request = ++latest
    let loaded: Data | undefined
    state.value = 'loading'
    try {
      loaded = await ask()
    } finally {
      if (request === latest) {
        if (loaded) data.value = loaded
        // A reply that nobody foresaw is a failure, too.
        state.value = loaded ? 'ready' : 'failed'
      }
    }
  }

  /** The agent goes on to where it may be changed: who comes back waits until it has come anew. */
  function outdate() {
    latest++
    state.value = 'loading'
  }

  /** Loads it anew for who comes back to the page. Who has only looked elsewhere goes on with what is there. */
  async function renew(page: Page) {
    if (state.value !== 'ready') {
      // Nobody waits any longer for what was asked before: it may never come.
      if (latest) page.uncover()
      return load()
    }
    const request = ++latest
    const asked = ask()
    page.uncover()
    const loaded = await asked
    if (loaded && request === latest) data.value = loaded
  }

  return { data, state, load, outdate, renew }
}
