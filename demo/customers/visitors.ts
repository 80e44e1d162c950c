import { Hono } from 'hono'
import type { Agent } from '../data.ts'
import { ok, paged, readForm, refuse, signedIn } from '../http.ts'
import { findRow, hoursAgo, newRow, rowsOf, type Row, type Store } from '../store.ts'

/** Somebody who opened in WeChat what the agent shared. */
export interface Visitor extends Row {
  /** Under which WeChat knows them. */
  openId: string
  weixinNickname: string
  weixinAvatarPath: string
  /** The customer who they are, once the agent has said so. */
  customerId: string
}

export interface Visit extends Row {
  visitorId: string
  /** "1" a proposal opened, "5" the business card, "6" an article shared, "7" an article read. */
  trendType: string
  flagId: string
  flagName: string
  /** In seconds. */
  duration: number
  createTime: string
}

/** What the agent has shared. Proposals are known by their names. */
const shared = [
  { trendType: '1', flagId: '', flagName: '岁禾康佑一生重大疾病保险计划书' },
  { trendType: '7', flagId: 'notice', flagName: '如何向客户说明健康告知' },
  { trendType: '5', flagId: 'card', flagName: '' },
  { trendType: '6', flagId: 'training', flagName: '养老规划师训练营' },
  { trendType: '1', flagId: '', flagName: '一家三口的保障计划' },
]

const nicknames = '海阔天空 小林子 静待花开 老赵 Momo 阳光正好 大山 向日葵 一路顺风 橙子 清风徐来 木子李'.split(' ')

const avatarColours = ['#5b8def', '#e8795a', '#3fa796', '#b07cd8', '#d99a2b', '#6a8a3c']

/** A picture such as people choose: their first letter on a colour. Every third has none. */
function avatar(name: string, index: number) {
  if (index % 3 === 2) return ''
  const picture =
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" fill="${avatarColours[index % 6]}"/>` +
    `<text x="48" y="64" font-size="44" fill="#fff" text-anchor="middle" font-family="sans-serif">${name[0]}</text></svg>`
  return 'data:image/svg+xml,' + encodeURIComponent(picture)
}

/** The first customers of every agent are known in WeChat already, and so are strangers. */
export function recordFirstVisits(demo: Store) {
  for (const agent of demo.agents) {
    const customers = rowsOf(demo.customers, agent)
    const proposals = rowsOf(demo.proposals, agent)
    const visitors = nicknames.map((weixinNickname, index) => ({
      ...newRow(demo, agent),
      openId: `wx-${agent.agentCode}-${index}`,
      weixinNickname,
      weixinAvatarPath: avatar(weixinNickname, index),
      customerId: index % 4 === 1 ? customers[index].id : '',
    }))
    demo.visitors.push(...visitors)
    // Everybody opened the first item, ever fewer the later ones.
    const visits = shared.flatMap((item, place) =>
      visitors
        .filter((_, index) => index % (place + 1) === 0)
        .map((visitor, index) => ({
          ...newRow(demo, agent),
          ...item,
          flagId: item.flagId || proposals.find(({ prospectusName }) => prospectusName === item.flagName)!.id,
          visitorId: visitor.id,
          duration: (index * 433 + place * 97 + 12) % 4000,
          createTime: hoursAgo(place * 31 + index * 7 + 1),
        })),
    )
    demo.visits.push(...visits.sort((a, b) => b.createTime.localeCompare(a.createTime)))
  }
}

export function visitorService(demo: Store) {
  return new Hono()
    .use(signedIn(demo))

    .get('/queryAll', (c) => {
      const { weixinNickname = '', ...paging } = c.req.query()
      const visitors = rowsOf(demo.visitors, c.var.agent)
      return paged(
        visitors.filter((visitor) => visitor.weixinNickname.includes(weixinNickname)),
        paging,
      )
    })

    .post('/bundledPhone', async (c) => {
      const { id, customerId } = await readForm(c)
      const visitor = findRow(demo.visitors, c.var.agent, id)
      const customer = findRow(demo.customers, c.var.agent, customerId)
      if (!visitor || !customer) return refuse('客户不存在')
      visitor.customerId = customerId
      return ok()
    })
}

/** What became of what the agent shared. */
export function visitService(demo: Store) {
  const visitorOf = (agent: Agent, visit: Visit) => findRow(demo.visitors, agent, visit.visitorId)!

  return (
    new Hono()
      .use(signedIn(demo))

      .get('/queryAll', (c) => {
        const visits = rowsOf(demo.visits, c.var.agent)
        const latest = visits.filter(
          ({ flagId }, place) => visits.findIndex((visit) => visit.flagId === flagId) === place,
        )
        const items = latest.map(({ trendType, flagId, flagName, createTime }) => {
          const ofItem = visits.filter((visit) => visit.flagId === flagId)
          const customerTrendsList = ofItem.map((visit) => {
            const { id, weixinNickname, weixinAvatarPath, customerId } = visitorOf(c.var.agent, visit)
            return { customerWxId: id, customerWxName: weixinNickname, weixinAvatarPath, customerId }
          })
          return { trendType, flagId, flagName, createTime, customerTrendsList }
        })
        return paged(items, c.req.query())
      })

      // A visitor is asked for by the id of either side.
      .get('/detail', (c) => {
        const { flagId, customerWxId } = c.req.query()
        const visits = rowsOf(demo.visits, c.var.agent).flatMap((visit) => {
          const { id, openId, customerId } = visitorOf(c.var.agent, visit)
          const isAsked = flagId ? visit.flagId === flagId : [id, openId].includes(customerWxId)
          return isAsked ? { ...visit, customerWxId: id, customerId } : []
        })
        return ok(visits)
      })
  )
}
