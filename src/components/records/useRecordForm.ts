import { ref } from 'vue'
import { useTyped } from '@/components/underWay'
import { useAttempts } from '@/components/useAttempts'
import { oneAtATime } from '@/domain/timing'
import { succeeded, type Result } from '@/http'
import { navigateBack, openPages } from '@/navigator'
import { showSuccess, toast } from '@/prompts'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'

interface Work {
  isNew: boolean
  /** What would be lost if the agent left. */
  typed: () => unknown
  /** Fills in the record that is edited, and tells whether there is one; without it nothing has to come. */
  load?: () => Promise<boolean>
  /** What keeps the form from being saved. */
  fault: () => string | undefined
  send: () => Promise<Result | void>
  /** The reloads of the pages below that show the record. */
  reloads?: () => ((() => unknown) | undefined)[]
}

const doubt = {
  text: '上次保存没有收到结果，可能已经保存成功。请先返回查看，确认没有后再重新保存。',
  look: '返回查看',
  again: '重新保存',
}

/** Loads the record that a form edits, and saves it: once, however often it is tapped. Then the form is left. */
export function useRecordForm(page: Page, { isNew, typed, load, fault, send, reloads = () => [] }: Work) {
  const state = ref<'loading' | 'failed' | 'ready'>(load ? 'loading' : 'ready')
  const attempts = useAttempts(page, doubt)
  const keep = useTyped(page, typed)

  async function fill() {
    state.value = (await page.during(load!())) ? 'ready' : 'failed'
    keep()
  }

  async function save() {
    hideBoard()
    const refusal = fault()
    if (refusal) return toast(refusal)

    // The agent may have left the form before the reply comes.
    const below = reloads()
    const reload = () => below.forEach((reload) => reload?.())
    if (await attempts.looksFirst()) {
      reload()
      return navigateBack()
    }
    const call = isNew ? attempts.watch(send()) : send()
    const reply = await page.during(succeeded(call))
    // Also without one: the record may have been saved all the same.
    reload()
    if (!reply) return

    keep()
    await showSuccess('操作成功', 1000)
    // With the form goes what was opened above it meanwhile.
    while (openPages.value.includes(page)) navigateBack()
  }

  page.onReady(() => load && fill())

  return { state, load: fill, save: oneAtATime()(save) }
}
