import { Hono } from 'hono'
import { html } from 'hono/html'
import { hostedPage } from '../hostedPage.ts'
import { paged, readForm, signedIn } from '../http.ts'
import type { Motif } from '../motifs.ts'
import type { Store } from '../store.ts'

interface News {
  newsName: string
  /** 2 opens a product, 4 a web address; 1 and 3 open nothing. */
  newsType: '1' | '2' | '3' | '4'
  /** The product's id, or the name of the article. */
  relateId?: string
}

interface Banner extends News {
  slogan: string
  motif: Motif
}

export const banners: Banner[] = [
  {
    newsName: '康佑一生，守护全家',
    slogan: '重疾多次赔付，轻症豁免保费',
    motif: 'heart',
    newsType: '2',
    relateId: '804abbf52a18408d8ea631a0a6552af1',
  },
  {
    newsName: '养老规划师训练营',
    slogan: '本月十八日开课，线上报名',
    motif: 'sprout',
    newsType: '4',
    relateId: 'training',
  },
  {
    newsName: '驾车出行更安心',
    slogan: '驾乘人员意外险，99元起',
    motif: 'car',
    newsType: '2',
    relateId: 'e4170b9d3c5f4a2e8d61f7a90c2b5836',
  },
  {
    newsName: '七月客户服务节',
    slogan: '陪每一位客户走好理赔路',
    motif: 'umbrella',
    newsType: '4',
  },
]

const headlines: News[] = [
  { newsName: '新品上市：童护未来少儿重大疾病保险', newsType: '2', relateId: '78242bc9b1964654aa70e42a4b48c928' },
  { newsName: '如何向客户说明健康告知', newsType: '4', relateId: 'notice' },
  { newsName: '系统将于本周六凌晨维护两小时', newsType: '1' },
  { newsName: '摩托车驾驶人意外险恢复承保', newsType: '2', relateId: 'b7875053d59640b08a6f21cbaecb9c77' },
  { newsName: '恭喜石家庄营业部提前达成季度目标', newsType: '3' },
]

const articles: Record<string, string[]> = {
  training: [
    '训练营共四讲，每周三晚八点在线直播：养老金缺口怎么算、年金怎么选、计划书怎么讲、异议怎么答。',
    '完成全部课程并通过测验的代理人，将获得养老规划师证书。',
  ],
  notice: [
    '健康告知以投保书上的问题为准：问到的如实回答，没有问到的不必说明。',
    '客户拿不准时，请先看体检报告和病历，再作回答。切勿代客户填写。',
  ],
}

/** News by content type: banners and ticker lines. */
const news: Record<string, News[]> = {
  1: banners.map(({ newsName, newsType, relateId }, index) => {
    return { newsName, newsType, relateId, imageUrl: `/picture/banner/${index}.svg` }
  }),
  2: headlines,
}

export function newsService(demo: Store) {
  return new Hono()
    .post('/queryAll', signedIn(demo), async (c) => {
      const query = await readForm(c)
      const withAddress = (item: News) =>
        item.newsType === '4' && item.relateId
          ? { ...item, relateId: new URL(`article/${item.relateId}`, c.req.url).href }
          : item
      return paged((news[query.contentType] ?? []).map(withAddress), query)
    })

    .get('/article/:name', (c) => {
      const name = c.req.param('name')
      const item = [...banners, ...headlines].find(({ relateId }) => relateId === name)
      const text = articles[name]
      if (!item || !text) return c.notFound()

      const paragraphs = text.map((paragraph) => html`<p>${paragraph}</p>`)
      return c.html(
        hostedPage(
          '资讯',
          html`<section>
            <h1>${item.newsName}</h1>
            ${paragraphs}
          </section>`,
        ),
      )
    })
}
