import { watchEffect } from 'vue'
import { usePagedList } from '@/components/usePagedList'
import { productServer, serviceRoot } from '@/config'
import { sameCode } from '@/domain/codes'
import type { ArticleDetail } from '@/domain/study/article'
import { oneAtATime } from '@/domain/timing'
import { http, succeeded, type Envelope } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { productService } from '@/services'
import { userInfo } from '@/session'
import { shareLink } from '@/sharing'

const service = '/api/prodEssayInfo'

export function useArticle(page: Page) {
  const { id = '' } = page.query
  const article = usePagedList(() => http.get<Envelope<ArticleDetail>>(productServer + service + '/detail', { id }), {
    rows: (article) => [article],
  })
  const isMarked = () => !sameCode(article.rows[0].isCollect, 0)

  page.bar.title = '详情'
  page.onLoad(() => article.start())
  watchEffect(() => {
    if (!article.rows.length) return
    page.bar.buttons = [
      { side: 'right', kind: 'favourite', accent: isMarked() },
      { side: 'right', kind: 'share' },
    ]
  })

  async function toggleMark() {
    const marks = !isMarked()
    const path = marks ? '/collectEssayInfo' : '/removeCollectEssayInfo'
    if (!(await productService(page).form(service + path, { essayInfoId: id }))) return
    article.change(() => true, { isCollect: marks ? '1' : '0' })
    toast(marks ? '收藏成功' : '移除收藏成功', { success: true })
  }

  /** The customers' pages tell the agent later who has read it: what isn't recorded isn't shared. */
  async function share() {
    const address = serviceRoot + '/market/noTokenMarket/trends/add'
    if (!(await page.during(succeeded(http.post(address, { trendType: '6', flagId: id }))))) return
    const { agentName, agentCode } = userInfo()
    const { title, imageUrl } = article.rows[0]
    await shareLink(page, {
      href: `${productServer}/web/prodEssayInfo/insuredShare?id=${id}&agentCode=${agentCode}`,
      title,
      summary: `代理人${agentName}(${agentCode})给您分享文章`,
      imageUrl: imageUrl && serviceRoot + imageUrl,
    })
  }

  const buttons = [oneAtATime()(toggleMark), oneAtATime()(share)]
  page.onBarButton((position) => buttons[position]())

  return { article }
}
