import { Hono } from 'hono'
import { ok, paged, readForm, signedIn } from './http.ts'
import type { State } from './state.ts'

/** Headlines by content type: 1 banners, 2 ticker lines. `newsType` 2 opens a product, 4 a web address, 1 and 3 nothing. */
const news = {
  1: [
    banner('康佑一生，守护家的每一天', '2', '804abbf52a18408d8ea631a0a6552af1'),
    banner('养老规划师训练营开课', '4', '/2.0/partner/news?topic=training'),
    banner('为爱车随行，也为你', '2', 'e4170b9d3c5f4a2e8d61f7a90c2b5836'),
    banner('七月服务节：理赔早知道', '4'),
  ],
  2: [
    line('岁禾人寿新品上市：童护未来少儿重疾险', '2', '78242bc9b1964654aa70e42a4b48c928'),
    line('关于规范客户健康告知的提醒', '4', '/2.0/partner/news?topic=notice'),
    line('系统将于本周六凌晨维护两小时', '1'),
    line('凌屿摩托车意外险恢复承保', '2', 'b7875053d59640b08a6f21cbaecb9c77'),
    line('恭喜石家庄营业部提前达成季度目标', '3'),
  ],
}

function line(newsName: string, newsType: string, relateId = '') {
  return { newsName, newsType, relateId }
}

function banner(newsName: string, newsType: string, relateId?: string) {
  return { ...line(newsName, newsType, relateId), imageUrl: `/picture/banner/${encodeURIComponent(newsName)}.svg` }
}

export function newsService(demo: State) {
  return new Hono().use(signedIn(demo)).post('/queryAll', async (c) => {
    const query = await readForm(c)
    const { origin } = new URL(c.req.url)
    const items = news[query.contentType as '1' | '2']
    if (!items) return ok()
    return paged(
      items.map((item) => ({ ...item, relateId: item.relateId.replace(/^\//, origin + '/') })),
      query,
    )
  })
}
