import { toast } from '@/prompts'
import type { Page } from '@/page'

interface Removal {
  question: string
  /** Which record that is. */
  about?: string
  /** Gives nothing when the service refused or didn't answer. */
  send: () => Promise<unknown>
  /** Loads anew what showed the record. */
  reload: () => unknown
  /** Said once the record is gone. */
  notice?: string
}

/** Deletes a record from a list, if the agent agrees. Gives whether it is known to be gone. */
export async function removeRecord(page: Page, { question, about, send, reload, notice }: Removal) {
  if (!(await page.ask({ text: question, about }))) return false
  const isGone = Boolean(await send())
  if (isGone && notice) toast(notice, { success: true })
  // Also when no reply came: the record may be gone all the same.
  await reload()
  return isGone
}
