import { isPending, type ProblemItem } from '@/domain/problemItems'
import type { Envelope } from '@/http'
import { commonGoNav, navigateTo } from '@/navigator'
import { toast } from '@/prompts'
import type { ReceiptProducts } from './useReceiptProducts'

/** An insurer with its lists. */
export interface Tile {
  name: string
  entries: Entry[]
}

export interface Entry {
  label: string
  /** Of the app's icon font. */
  glyph: string
  open: (receipts: ReceiptProducts) => unknown
  count?: Count
}

/** How much waits behind an entry: where that is asked, with a form if it takes one, and how the reply tells it. */
interface Count {
  path: string
  form?: Record<string, unknown>
  read: (data: Envelope['data']) => number
}

const total: Count['read'] = (data) => data?.total ?? 0
const firstPage = { page: 1, size: 10 }

const problemItems = (open: Entry['open'], count: Count): Entry => ({ label: '问题件', glyph: '\ue611', open, count })

const ofAiXin = problemItems(() => navigateTo('/pages/mine/questionsAX'), {
  path: '/api/insured/queryAXNoticeList',
  form: firstPage,
  read: total,
})

const ofBaiNian = problemItems(() => navigateTo('/pages/mine/questions'), {
  path: '/api/insured/baiNianNoticeList',
  read: (items: ProblemItem[] | null) => items?.filter(isPending).length ?? 0,
})

const ofXinTai = problemItems(() => toast('信泰问题件请到保险公司平台处理'), {
  path: '/api/insured/updateNoticeList',
  read: Number,
})

/** Both are handled on the insurer's own pages, product by product. */
const ofChangSheng: Entry = { label: '回执/问题件', glyph: '\ue625', open: (receipts) => receipts.open() }

export const problemItemTiles: Tile[] = [
  { name: '爱心', entries: [ofAiXin] },
  { name: '长生', entries: [ofChangSheng] },
  { name: '百年', entries: [ofBaiNian] },
]

/** An entry that opens an insurer's list of orders, which knows the insurer by the number of its channel. */
type OrderEntry = (channel: number) => Entry

const orders =
  (status: string, label: string, glyph: string, count?: Count): OrderEntry =>
  (type) => ({
    label,
    glyph,
    count,
    open: () => commonGoNav('navigateTo', '/pages/mine/myOrders', { status, titleName: label, type }),
  })

const drafts = orders('0', '未提交', '\ue602')
const policies = orders('1', '全部保单', '\ue66a')
const receipts = (path: string) =>
  orders('2', '回执', '\ue625', { path: '/api/insured/' + path, form: { ...firstPage, bigStatus: 2 }, read: total })

/** In the order of their numbers, which begin at 1. */
const channels: [name: string, ...entries: (OrderEntry | Entry)[]][] = [
  ['天安', drafts, policies, receipts('selectProductName')],
  ['泰康', drafts, policies],
  ['华贵', policies],
  ['爱心', drafts, policies, ofAiXin],
  ['燕赵', drafts, policies],
  ['大地', drafts, policies],
  ['富德生命', drafts, policies],
  ['众安', policies],
  ['泰康团险', policies],
  ['安盛', policies],
  ['信泰', drafts, policies, receipts('selectXTProduct'), ofXinTai],
  ['长生', policies, ofChangSheng],
  ['百年', drafts, policies, receipts('selectBNProduct'), ofBaiNian],
  ['复兴', policies],
  ['瑞华', policies],
  ['太平养老', policies],
  ['国寿财', policies],
  ['阳光', policies],
  ['信美', policies],
  ['平安', drafts, policies],
  ['太平财险', drafts, policies],
  ['国任', policies],
  ['慧择', policies],
  ['长城', drafts, policies, receipts('selectCCProduct')],
  ['非车', policies],
]

export const orderTiles: Tile[] = channels.map(([name, ...entries], position) => ({
  name: name + '投保单',
  entries: entries.map((entry) => (typeof entry === 'function' ? entry(position + 1) : entry)),
}))
