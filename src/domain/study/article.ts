import type { Code } from '../codes'

/** What the agency publishes for its agents: headlines and study material. */
export interface Article {
  id: string
  title: string
  /** Its path on the picture server. */
  imageUrl?: string
  browseNum?: number
}

export interface ArticleDetail extends Article {
  transmitNum?: number
  createTime?: string
  /** HTML. */
  value?: string
  /** "1" when the agent has marked it, "0" when not. */
  isCollect: Code
}

/** The tabs, with the codes that the service has for them. */
export const categories = [
  { name: '头条资讯', code: '1' },
  { name: '学习资料', code: '0' },
]

/** What articles and posts are sorted by. */
export interface StudyType {
  id: string | number
  typeName: string
}
