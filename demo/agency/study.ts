import { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { hostedPage } from '../hostedPage.ts'
import { ok, paged, readForm, readJson, refuse, signedIn } from '../http.ts'
import { hoursAgo, newRow, rowsOf, timeText, type Row, type Store } from '../store.ts'

/** An article that an agent has marked. */
export interface Favourite extends Row {
  articleId: string
}

/** What an agent has shared with customers, by its kind and id. */
export interface Share extends Row {
  trendType: string
  flagId: string
  time: string
}

const articleTypes = ['行业动态', '产品解读', '销售技巧', '理赔案例', '健康养生']
const postTypes = ['早安问候', '保险理念', '节日祝福', '理赔故事']
const typeRows = (names: string[], from: number) => names.map((typeName, index) => ({ id: from + index, typeName }))

/** Category (1 headlines, 0 study material), type, title, motif of the cover, and its id if others know it. */
const titles: [category: string, type: number, title: string, motif: string, id?: string][] = [
  ['1', 0, '监管发布新规：互联网人身险销售要做好适当性管理', 'umbrella'],
  ['1', 0, '重疾险理赔年报：甲状腺癌占比连续三年下降', 'heart'],
  ['1', 1, '童护未来少儿重疾险上市，少儿特疾额外赔付', 'shield'],
  ['1', 4, '入秋养生：这五类人要少吃螃蟹', 'sprout'],
  ['1', 0, '个人养老金制度全面实施，代理人如何把握', 'sprout'],
  ['1', 3, '台风过后，72小时完成首笔车险赔付', 'car'],
  ['1', 0, '石家庄营业部提前达成季度目标', ''],
  ['1', 1, '一张图看懂百万医疗险的免赔额', 'kit'],
  ['1', 4, '久坐办公室，每小时起来动一动', ''],
  ['1', 3, '异地就医也能直付，客户少跑三趟', 'kit'],
  ['1', 0, '十月起车险综合改革新条款启用', 'car'],
  ['1', 2, '从一次转介绍说起：信任比话术更重要', 'house'],
  ['0', 2, '面谈前的十个准备', 'house'],
  ['0', 2, '客户说“再考虑考虑”，该怎么接', 'umbrella'],
  ['0', 1, '增额终身寿险的现金价值怎么讲', 'sprout'],
  ['0', 3, '带客户读懂一份理赔决定通知书', 'heart'],
  ['0', 2, '如何向客户说明健康告知', 'kit', 'notice'],
  ['0', 2, '养老规划师训练营', 'sprout', 'training'],
]

const bodies = [
  '<p>先说结论：<b>把客户的担心听完，再谈产品。</b></p>',
  '<h3>要点</h3><ul><li>用客户自己的话复述需求</li><li>一次只讲一个保障缺口</li><li>把下一步写进工作计划</li></ul>',
  '<table border="1"><tr><td>家庭阶段</td><td>优先保障</td></tr><tr><td>单身</td><td>意外、医疗</td></tr><tr><td>有孩子</td><td>重疾、定期寿险</td></tr></table>',
  '<p>以上内容仅供学习，不构成投保建议，保障责任以条款为准。</p>',
]

const articles = titles.map(([category, type, title, motif, id], index) => ({
  id: id ?? `a${index + 1}`,
  category,
  typeId: String(11 + type),
  title,
  imageUrl: motif && `/picture/cover/${motif}-${index}.svg`,
  browseNum: (index * 137 + 58) % 900,
  createTime: hoursAgo(index * 31),
}))

const posts = [
  [0, '早安！天凉了，出门记得加件衣服。把日子过好，也把保障备好。', ['sprout'], 3],
  [1, '保险不能改变生活，但能防止生活被改变。\n给家人的爱，值得提前安排。', ['umbrella', 'heart', 'house'], 26],
  [3, '从报案到赔款到账，只用了两天。客户说：“当初多亏听了你的。”', ['heart', 'kit', 'shield', 'car', 'house'], 200],
  [2, '又是一年重阳节，祝天下父母健康长寿。', [], 0],
  [1, '医保管基本，商保管安心。两张网一起织，才叫保障。', ['kit'], 1100],
] as const

/** Types, articles and posts of the study service. */
export function study(demo: Store) {
  const favouritesOf = (agent: Store['agents'][number]) =>
    rowsOf(demo.favourites, agent).map(({ articleId }) => articleId)
  const sharesOf = (kind: string, id: string) =>
    demo.shares.filter(({ trendType, flagId }) => trendType === kind && flagId === id)

  const chosen = ({ category, typeId }: Record<string, string>) =>
    articles.filter((article) => article.category === category && (!typeId || article.typeId === typeId))

  const articleApi = new Hono()
    .use(signedIn(demo))
    .get('/queryAll', (c) => paged(chosen(c.req.query()), c.req.query()))

    .get('/selectAllCollect', (c) => {
      const favourites = favouritesOf(c.var.agent)
      return paged(
        chosen(c.req.query()).filter(({ id }) => favourites.includes(id)),
        c.req.query(),
      )
    })

    .get('/detail', (c) => {
      const article = articles.find(({ id }) => id === c.req.query('id'))
      if (!article) return refuse('文章已下架')
      return ok({
        ...article,
        value: bodies.join(''),
        transmitNum: sharesOf('6', article.id).length,
        isCollect: favouritesOf(c.var.agent).includes(article.id) ? '1' : '0',
      })
    })

    .post('/collectEssayInfo', async (c) => {
      const { essayInfoId: articleId } = await readForm(c)
      const { agent } = c.var
      if (!favouritesOf(agent).includes(articleId)) demo.favourites.push({ ...newRow(demo, agent), articleId })
      return ok()
    })

    .post('/removeCollectEssayInfo', async (c) => {
      const { essayInfoId } = await readForm(c)
      const { agentCode } = c.var.agent
      demo.favourites = demo.favourites.filter((row) => row.agentCode !== agentCode || row.articleId !== essayInfoId)
      return ok()
    })

  const postApi = new Hono()
    .use(signedIn(demo))
    .get('/queryAll', (c) => {
      const { typeId } = c.req.query()
      const list = posts.map(([type, value, motifs, hours], index) => {
        const id = `p${index + 1}`
        const [latest] = sharesOf('post', id).slice(-1)
        const seeded = hours > 0 && hoursAgo(hours)
        return {
          id,
          typeId: String(21 + type),
          operator: 'Norvane品牌部',
          value,
          images: motifs.length ? JSON.stringify(motifs.map((motif) => `/picture/cover/${motif}-${index}.svg`)) : '',
          shareTime: latest?.time ?? (seeded || null),
          shareAgent: latest
            ? demo.agents.find(({ agentCode }) => agentCode === latest.agentCode)?.agentName
            : seeded && '周建国',
        }
      })
      return paged(
        list.filter((post) => !typeId || post.typeId === typeId),
        c.req.query(),
      )
    })

    .get('/share', (c) => {
      const { id = '' } = c.req.query()
      demo.shares.push({ ...newRow(demo, c.var.agent), trendType: 'post', flagId: id, time: timeText() })
      return ok()
    })

  return new Hono()
    .get('/api/prodEssayOrCircleOfFriendsType/selectAll', signedIn(demo), (c) =>
      ok(c.req.query('isEssay') === '1' ? typeRows(postTypes, 21) : typeRows(articleTypes, 11)),
    )
    .route('/api/prodEssayInfo', articleApi)
    .route('/api/prodCircleOfFriends', postApi)

    .get('/web/prodEssayInfo/insuredShare', (c) => {
      const { id, agentCode } = c.req.query()
      const article = articles.find((article) => article.id === id)
      if (!article) return c.notFound()
      const agent = demo.agents.find((agent) => agent.agentCode === agentCode)
      return c.html(
        hostedPage(
          article.title,
          html`<section>
            <h1>${article.title}</h1>
            ${raw(bodies.join(''))}
            <p>${agent && `您的代理人：${agent.agentName}，电话${agent.agentPhone}`}</p>
          </section>`,
        ),
      )
    })
}

/** Keeps what agents share, for the customers' activities to follow. */
export function shareRecords(demo: Store) {
  return new Hono().post('/add', signedIn(demo), async (c) => {
    const { trendType, flagId } = await readJson(c)
    demo.shares.push({ ...newRow(demo, c.var.agent), trendType, flagId, time: timeText() })
    return ok()
  })
}
