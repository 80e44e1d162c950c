import { ref, shallowRef } from 'vue'

/**
 * One record that a page shows. `ask` gives what the page makes of the reply, or nothing when it failed, which the agent
 * has been told. What has come stays until another record has:
 *
 *   const policy = useRecord(async () => (await productService(page).get<Policy>(address, { id }))?.data)
 */
export function useRecord<Data>(ask: () => Promise<Data | undefined>) {
  const data = shallowRef<Data>()
  const state = ref<'loading' | 'failed' | 'ready'>('loading')

  async function load() {
    state.value = 'loading'
    const loaded = await ask()
    if (loaded) data.value = loaded
    state.value = loaded ? 'ready' : 'failed'
  }

  return { data, state, load }
}
