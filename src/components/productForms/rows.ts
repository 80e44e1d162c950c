import { nextTick } from 'vue'
import { leadTo } from '@/components/leadTo'
import type { Fault } from '@/domain/productForms/checks'
import type { Page } from '@/page'

/** A row on screen, by what refusals call it. */
export const rowId = (page: Page, at: string) => `form-${page.id}-${at}`

export async function leadToRow(page: Page, at: string) {
  await nextTick()
  leadTo(document.getElementById(rowId(page, at)))
}

/** Says what is wrong, and leads there. */
export async function refuse(page: Page, { text, at }: Fault) {
  await page.tell(text, '提示')
  if (at) await leadToRow(page, at)
}
