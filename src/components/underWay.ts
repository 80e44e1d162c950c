import { ref } from 'vue'
import { navigateBack } from '@/navigator'
import type { Page } from '@/page'

interface Leaving {
  /** What the agent has to know before they leave. */
  text: string
  /** What the button says with which they don't. */
  stay?: string
  leave?: () => void
}

/** Work that the agent shouldn't leave unawares: until it has ended, back asks first. */
export function useUnderWay(page: Page, { text, stay = '继续等待', leave = navigateBack }: Leaving) {
  const isUnderWay = ref(false)

  async function askToLeave() {
    const leaves = await page.ask({ text, buttons: [stay, '离开'] })
    if (leaves && isUnderWay.value) leave()
  }

  page.onBackPress(() => {
    if (isUnderWay.value) askToLeave()
    return isUnderWay.value
  })

  function guard<T>(work: () => Promise<T>) {
    isUnderWay.value = true
    return work().finally(() => (isUnderWay.value = false))
  }

  return { isUnderWay, guard }
}
