import { ref, toRaw, toValue, type MaybeRefOrGetter } from 'vue'
import { navigateBack } from '@/navigator'
import type { Page } from '@/page'
import { prompts } from '@/prompts'

interface Leaving {
  /** What the agent has to know before they leave. */
  text: MaybeRefOrGetter<string>
  /** What the button says with which they don't. */
  stay?: string
  leave?: () => void
}

/** Back asks first, as long as `loss` says what the agent would lose by it. Of several such rules the first one asks. */
export function askToLeave(
  page: Page,
  loss: () => string | false | undefined,
  { stay = '暂不离开', leave = navigateBack }: Omit<Leaving, 'text'> = {},
) {
  async function ask(text: string) {
    const leaves = await page.ask({ text, buttons: [stay, '离开'] })
    if (leaves && loss() === text) leave()
  }

  page.onBackPress(() => {
    const text = loss()
    if (text && !prompts.asking) ask(text)
    return Boolean(text)
  })
}

/** Back leads there, unless a rule that was made before asks first. */
export function leaveBy(page: Page, leave: () => void) {
  page.onBackPress(() => {
    if (!prompts.asking) leave()
    return true
  })
}

/** Work that the agent shouldn't leave unawares: until it has ended, back asks first. */
export function useUnderWay(page: Page, { text, stay = '继续等待', leave }: Leaving) {
  const isUnderWay = ref(false)
  askToLeave(page, () => isUnderWay.value && toValue(text), { stay, leave })

  function guard<T>(work: () => Promise<T>) {
    isUnderWay.value = true
    return work().finally(() => (isUnderWay.value = false))
  }

  return { isUnderWay, guard }
}

/**
 * Back asks first when `typed` gives something else than at the beginning. The returned function makes what is there now
 * the new beginning; pages above may call it, too, once they have saved that. `leave` leads back, if not to the page below.
 */
export function useTyped(page: Page, typed: () => unknown, text = '离开后，已填写的内容将丢失。', leave?: () => void) {
  const state = () => JSON.stringify(toRaw(typed()))
  let kept = state()

  askToLeave(page, () => state() !== kept && text, { stay: '继续填写', leave })
  if (leave) leaveBy(page, leave)

  const keep = () => void (kept = state())
  page.offer({ keep })
  return keep
}
