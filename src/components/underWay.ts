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

/** Back asks first, as long as the agent would lose something by it. */
export function askToLeave(page: Page, isAtStake: () => boolean, { text, stay, leave = navigateBack }: Leaving) {
  async function ask() {
    const leaves = await page.ask({ text, buttons: [stay ?? '继续等待', '离开'] })
    if (leaves && isAtStake()) leave()
  }

  page.onBackPress(() => {
    const asks = isAtStake()
    if (asks) ask()
    return asks
  })
}

/** Work that the agent shouldn't leave unawares: until it has ended, back asks first. */
export function useUnderWay(page: Page, leaving: Leaving) {
  const isUnderWay = ref(false)
  askToLeave(page, () => isUnderWay.value, leaving)

  function guard<T>(work: () => Promise<T>) {
    isUnderWay.value = true
    return work().finally(() => (isUnderWay.value = false))
  }

  return { isUnderWay, guard }
}
