import type { Code } from '@/domain/codes'
import type { Notice, NoticeCase } from '@/domain/notice/notice'
import { insurerRules } from '.'

/** What makes the health notices of an insurer: `<its code>/notice.ts`. */
type NoticeMaker = (application: NoticeCase) => Notice

/** Loaded when a notice is opened: they are long. */
const files = import.meta.glob<NoticeMaker>('./*/notice.ts', { import: 'default' })

/** Those that are there: importing one again would cost a frame. */
const loaded = new Map<string, NoticeMaker>()

export const hasNotice = (insurer: Code) => `./${insurer}/notice.ts` in files

export async function loadNotice(insurer: Code) {
  const file = `./${insurer}/notice.ts`
  const notice = loaded.get(file) ?? (await files[file]())
  loaded.set(file, notice)
  return notice
}

/** Every health notice in the app. */
export const noticeRoutes = Object.entries(insurerRules).flatMap(([insurer, { notice }]) => {
  if (!notice) return []
  const { title = '健康告知', products, isDual } = notice
  return products.map((id) => ({ id, route: `/pages/inform/${id}`, title, insurer, isDual }))
})
