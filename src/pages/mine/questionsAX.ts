import type { ItemAction } from '@/components/problemItems/ProblemItemList.vue'
import { usePagedList } from '@/components/usePagedList'
import { productServer } from '@/config'
import { namedCodes } from '@/domain/codes'
import { fact } from '@/domain/facts/fact'
import { isToSign, itemSummary, signatureFact, type ProblemItem } from '@/domain/problemItems'
import { formBody, http } from '@/http'
import type { Page } from '@/page'
import { shareLink } from '@/sharing'
import { withToken } from '@/session'
import { openWeb } from '@/web'

const kinds = namedCodes('00 拒保通知书 | 06 延期通知书 | TB91 新契约问题件投保单内容确认通知书 | TB89 核保通知书')

const signing = (page: Page): ItemAction[] => [
  {
    text: '分享',
    run: ({ noticePdfPath = '' }) =>
      shareLink(page, { href: noticePdfPath, title: '爱心通知书请您确认并签字', summary: '请仔细阅读，并确认信息。' }),
  },
  { text: '签字', main: true, run: ({ noticePdfPath }) => openWeb(withToken(noticePdfPath)) },
]

/** The problem items of 爱心: the applicant signs each where it is read. */
export function useAiXinItems(page: Page) {
  const items = usePagedList<ProblemItem>(
    (request) => http.post(productServer + '/api/insured/queryAXNoticeList', { ...request }, formBody),
    { end: '已是最后一页' },
  )
  page.onReady(() => {
    items.start()
  })

  return {
    items,
    summary: (item: ProblemItem) => itemSummary(item, kinds, [fact('下发日期', item.issueDate), signatureFact(item)]),
    actions: (item: ProblemItem) => (isToSign(item) ? signing(page) : []),
  }
}
