import { nextTick, ref } from 'vue'
import { leadTo } from '@/components/leadTo'
import { textLine, type Line } from '@/components/rows/line'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'

/** A line with rules: what is said where its answer is missing, and where that is wrong. */
export type RuledLine<Entry> = Line<Entry> & { missing?: string; wrong?: (entry: Entry) => string | undefined }

/** A text that can't stay empty. */
export const neededText = <Entry extends object>(
  title: string,
  field: keyof Entry,
  more: Partial<Extract<RuledLine<Entry>, { kind?: 'text' }>> = {},
): RuledLine<Entry> => ({ ...textLine(title, field), missing: `请输入${title}`, ...more })

export const isMissing = <Entry extends object>(line: RuledLine<Entry>, entry: Entry) =>
  String((line.shown ? line.shown(entry) : entry[line.field]) ?? '') === ''

export const faultOf = <Entry extends object>(line: RuledLine<Entry>, entry: Entry) =>
  isMissing(line, entry) ? line.missing : line.wrong?.(entry)

/** Whether all answers are as they have to be. What isn't asked has no say. */
export const isRight = <Entry extends object>(lines: RuledLine<Entry>[], entry: Entry) =>
  lines.every((line) => line.isAsked?.(entry) === false || !faultOf(line, entry))

/** A form that leads on only when everything in it is right. */
export function useRules(page: Page, isAllRight: () => boolean) {
  /** Missing answers are marked once the agent wants to go on, wrong ones at once. */
  const isChecked = ref(false)

  async function pass() {
    hideBoard()
    if (isAllRight()) return true
    isChecked.value = true
    await page.tell('请填写正确的必填项')
    await nextTick()
    const surface = page.surface.value
    if (surface instanceof HTMLElement) leadTo(surface.querySelector<HTMLElement>('.faulty'))
    return false
  }
  return { isChecked, pass }
}
