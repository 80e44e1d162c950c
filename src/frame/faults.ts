import type { App } from 'vue'
import { systemFault } from '@/http'
import { topPage } from '@/navigator'
import { hideWaiting, toast } from '@/prompts'

/** What nobody caught, mostly for a reply that nobody foresaw: the agent gets the page back, and is told. */
function hear(error: unknown) {
  // A browser's own notices come without an error; what was given up is none.
  if (!error || (error as Error).name === 'AbortError') return
  hideWaiting()
  topPage.value?.recover()
  toast(systemFault)
}

export function followFaults(app: App) {
  // The views' faults go the way of all others, which the browser logs.
  app.config.errorHandler = (error) => void Promise.reject(error)
  addEventListener('unhandledrejection', ({ reason }) => hear(reason))
  addEventListener('error', ({ error }) => hear(error))
}
