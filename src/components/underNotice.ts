import { watch } from 'vue'
import { topPage } from '@/navigator'
import { hideWaiting, showWaiting } from '@/prompts'

/** Blocks the screen under a notice while the work is under way. Who leaves the page meanwhile isn't kept waiting. */
export function underNotice<T>(notice: string, work: Promise<T>) {
  const page = topPage.value
  showWaiting(notice)
  const stop = watch(topPage, hideWaiting, { flush: 'sync', once: true })
  return work.finally(() => {
    stop()
    if (topPage.value === page) hideWaiting()
  })
}
