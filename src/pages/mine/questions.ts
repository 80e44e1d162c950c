import { reactive } from 'vue'
import type { ItemAction } from '@/components/problemItems/ProblemItemList.vue'
import { usePagedList } from '@/components/usePagedList'
import { productServer } from '@/config'
import { namedCodes } from '@/domain/codes'
import { fact } from '@/domain/facts/fact'
import { withNulls } from '@/domain/json'
import { isDone, isPending, isToReview, isToSign, itemSummary, titleOf, type ProblemItem } from '@/domain/problemItems'
import { http, wanted, type Envelope } from '@/http'
import { isOnTop, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { productService } from '@/services'
import { userInfo, withToken } from '@/session'
import { shareLink } from '@/sharing'
import { openWeb } from '@/web'

const kinds = namedCodes(`
  1050 转账收费不成功通知书
  1051 契约作业通知书
  1057 核保作业通知书
  1069 核保决定通知书
  1067 契调通知书
  1070 投保资料收集通知书
  1085 双录资料收集通知书
`)

const requestItems = () => http.get<Envelope<ProblemItem[]>>(productServer + '/api/insured/baiNianNoticeList')

/** The problem items of 百年: the applicant signs, then the agent reviews what was signed. */
export function useBaiNianItems(page: Page) {
  const items = usePagedList(requestItems, { rows: (items) => items })
  const service = productService(page)
  const review = reactive({ shown: false, noticeNo: '', document: '', about: '' })
  let latest = 0

  /** Only the item that was tapped last leads on: the reply about another one may come late. */
  async function newest<Reply>(call: Promise<Reply>) {
    const request = ++latest
    const reply = await call
    return request === latest && isOnTop(page) ? reply : undefined
  }

  /** The address of the page on which the item is signed. */
  async function requestSigning(item: ProblemItem) {
    const reply = await newest(service.post<string>('/api/insured/baiNianNoticeHtml', withNulls(item)))
    return wanted(reply, reply?.data)
  }

  async function sign(item: ProblemItem) {
    const address = await requestSigning(item)
    if (address) openWeb(withToken(address))
  }

  async function share(item: ProblemItem) {
    const href = await requestSigning(item)
    if (!href) return
    const { agentName = '', agentCode = '' } = userInfo()
    shareLink(page, {
      href,
      title: `百年通知书请投保人${item.appntName ?? ''}确认并签字`,
      summary: `【Norvane保险投保】代理人：${agentName} 工号：${agentCode}`,
    })
  }

  /** Gets to know where the letter itself is. */
  async function look(item: ProblemItem) {
    const { noticeNo } = item
    const reply = await newest(service.get<{ noticePdfPath: string }>('/BaiNian/reviewNotice', { noticeNo }))
    const document = wanted(reply, reply?.data?.noticePdfPath)
    if (!document) return false
    const about = `${titleOf(item, kinds)}\n${item.appntName ?? ''}`
    Object.assign(review, { noticeNo, document, about })
    return true
  }

  const openDocument = () => openWeb(review.document, '/pages/product/webToBNWTJ')
  const openPictures = () => navigateTo('/pages/mine/BNexamine?noticeNo=' + review.noticeNo)

  async function decide(passes: boolean) {
    const text = `是否${passes ? '' : '不'}通过审核`
    if (!(await page.ask({ text, about: review.about }))) return
    const decision = { noticeNo: review.noticeNo, isPass: passes ? 'Y' : 'N' }
    const reply = await service.get('/api/insured/referNotice', decision)
    if (reply) review.shown = false
    // Also when no reply came: the decision may have been stored.
    await items.start()
  }

  const signing: ItemAction[] = [
    { text: '分享', run: share },
    { text: '签字', main: true, run: sign },
  ]
  const reviewing: ItemAction[] = [
    { text: '审核', main: true, run: async (item) => (await look(item)) && (review.shown = true) },
  ]
  const viewing: ItemAction[] = [{ text: '查看', run: async (item) => (await look(item)) && openDocument() }]

  function actions(item: ProblemItem) {
    if (isPending(item) && isToSign(item)) return signing
    if (isToReview(item)) return reviewing
    return isDone(item) ? viewing : []
  }

  page.onReady(() => {
    items.start()
  })

  const list = {
    items,
    summary: (item: ProblemItem) =>
      itemSummary(item, kinds, [fact('截止日期', item.endDate), fact('下发日期', item.issueDate)]),
    actions,
  }
  return { list, review, openDocument, openPictures, decide }
}
