import { channels } from '@/components/orders/channels'
import { isPending, type ProblemItem } from '@/domain/problemItems'
import { navigateTo } from '@/navigator'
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
  read: (data: any) => number // eslint-disable-line @typescript-eslint/no-explicit-any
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
  read: (count) => Number(count ?? 0),
})

/** Both are handled on the insurer's own pages, product by product. */
const ofChangSheng: Entry = { label: '回执/问题件', glyph: '\ue625', open: (receipts) => receipts.open() }

export const problemItemTiles: Tile[] = [
  { name: '爱心', entries: [ofAiXin] },
  { name: '长生', entries: [ofChangSheng] },
  { name: '百年', entries: [ofBaiNian] },
]

const tiles: Record<string, { label: string; glyph: string; isCounted?: true }> = {
  0: { label: '未提交', glyph: '\ue602' },
  1: { label: '全部保单', glyph: '\ue66a' },
  2: { label: '回执', glyph: '\ue625', isCounted: true },
}

/** Leads to the orders of a channel, which the list knows by its number. */
function orders(type: string, status: string): Entry {
  const { label, glyph, isCounted } = tiles[status]
  const { path } = channels[type]
  return {
    label,
    glyph,
    count: isCounted && { path, form: { ...firstPage, bigStatus: status }, read: total },
    open: () => navigateTo('/pages/mine/myOrders', { status, titleName: label, type }),
  }
}

/** What insurers ask of customers who have applied. */
const problemItemsOf: Record<string, Entry> = { 804703: ofAiXin, 8004: ofXinTai, 8048: ofChangSheng, 8021: ofBaiNian }

export const orderTiles: Tile[] = Object.entries(channels).map(([type, { name, tiles = '1', insurer = '' }]) => ({
  name: name + '投保单',
  entries: [...tiles.split(' ').map((status) => orders(type, status)), problemItemsOf[insurer]].filter(Boolean),
}))
