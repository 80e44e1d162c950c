import { sameCode, type Code } from '../codes'

/** What a WeChat visitor did with something that the agent shared. */
export interface Visit {
  /** "yyyy-mm-dd", often with a time behind it. */
  createTime: string
  /** One of `kinds`. */
  trendType: Code
  flagName?: string
  /** In seconds. */
  duration?: number | string
  /** Who it was: the visitor, and the customer who they are. */
  customerWxId?: string
  customerId?: string
}

/** Something that the agent shared, with who came to it. */
export interface SharedItem {
  trendType: Code
  flagId: string
  flagName?: string
  createTime: string
  customerTrendsList?: ItemVisitor[]
}

export interface ItemVisitor {
  customerWxId: string
  customerWxName?: string
  weixinAvatarPath?: string
  customerId?: string
}

const kinds = { proposal: '1', card: '5', sharedArticle: '6', readArticle: '7' }
const isOne = (code: Code, ...of: (keyof typeof kinds)[]) => of.some((kind) => sameCode(kinds[kind], code))

export const isProposal = ({ trendType }: SharedItem) => isOne(trendType, 'proposal')
export const isCard = ({ trendType }: SharedItem) => isOne(trendType, 'card')
export const isArticle = ({ trendType }: SharedItem) => isOne(trendType, 'sharedArticle', 'readArticle')

export const kindName = (item: SharedItem) => (isProposal(item) ? '计划书' : isCard(item) ? '名片' : '文章')
export const itemName = (item: SharedItem) => (isCard(item) ? '专属名片' : (item.flagName ?? ''))

/** Somebody who came several times counts once. */
export function visitorsOf({ customerTrendsList = [] }: SharedItem) {
  const ids = customerTrendsList.map(({ customerWxId }) => customerWxId)
  return customerTrendsList.filter(({ customerWxId }, index) => ids.indexOf(customerWxId) === index)
}

/** A visitor with their visits to an item. The latest visit told tells whether they are a customer. */
export function withVisits(visitor: ItemVisitor, visits: Visit[]) {
  const own = visits.filter(({ customerWxId }) => customerWxId === visitor.customerWxId)
  return { ...visitor, customerId: own.length ? own.at(-1)!.customerId : visitor.customerId, visits: own }
}

export function visitText({ trendType, flagName = '' }: Visit) {
  return (isOne(trendType, 'sharedArticle') ? '分享了' : '访问了') + (isOne(trendType, 'card') ? '我的名片' : flagName)
}

/** How long something was read; nothing where that isn't known. */
export const visitLength = ({ trendType, duration }: Visit) =>
  isOne(trendType, 'proposal', 'readArticle') ? `访问时长${durationName(duration)}` : ''

/** Seconds in words. Sixty of them are no minute yet. */
export function durationName(duration: Code) {
  let seconds = Math.trunc(Number(duration) || 0)
  let minutes = 0
  let hours = 0
  if (seconds > 60) [minutes, seconds] = [Math.trunc(seconds / 60), seconds % 60]
  if (minutes > 60) [hours, minutes] = [Math.trunc(minutes / 60), minutes % 60]
  return (hours ? `${hours}小时` : '') + (minutes ? `${minutes}分` : '') + `${seconds}秒`
}
