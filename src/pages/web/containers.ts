import { defineAsyncComponent, type Component } from 'vue'
import { webInfo, webUrl } from '@/handover'
import type { Query } from '@/page'
import type { BarButton } from '@/page'
import {
  closeToHome,
  invitation,
  shareAndLeave,
  shareProposal,
  shareProposalPage,
  shareReceipt,
  type Action,
} from './actions'
import { documentOr, withoutToken } from './addresses'
import { readProposal } from './proposal'

/** What is particular to a page that shows a web page. */
export interface Container {
  address: (query: Query) => string | undefined
  /** What the buttons of the title bar do, by their kind. */
  buttons: Partial<Record<BarButton['kind'], Action>>
  /** Put in the title bar every second, whatever title the web page brings. */
  title?: string
  /** Begins once the page is ready. */
  begin?: Action
  /** There from the start, on screen while the web page's `panel` is set. */
  panel?: Component
  /** Whether the web page may hand over links to share. */
  shares?: true
  /** The pages of the app that the web page may open, each with the query keys it may pass. */
  returns?: Record<string, string[]>
}

export const containers: Record<string, Container> = {
  '/pages/product/webTo': {
    address: documentOr(webUrl.read),
    buttons: { close: closeToHome },
    begin: (web) => web.page.query.isCS && shareReceipt(web),
    shares: true,
    returns: { '/pages/product/payAX': ['id', 'QY'] },
  },
  '/pages/product/webToTab': {
    address: documentOr(webUrl.read),
    buttons: { close: closeToHome },
    shares: true,
  },
  '/pages/product/webToBNWTJ': {
    address: webUrl.read,
    buttons: { close: closeToHome },
    title: '预览',
  },
  '/pages/product/webToBN': {
    address: documentOr(webUrl.read),
    buttons: {
      share: (web) => shareAndLeave(web, { href: web.opened, title: '百年承保前撤件签名', summary: invitation() }),
    },
  },
  '/pages/product/webToCJ': {
    address: documentOr(webUrl.read),
    buttons: {
      share: (web) =>
        shareAndLeave(web, { href: withoutToken(web.opened), title: '承保前撤件', summary: '请打开问题件并处理' }),
    },
  },
  '/pages/product/webToInsure': {
    address: documentOr(() => webInfo.read()?.url ?? ''),
    buttons: { share: (web) => (web.panel = true) },
    panel: defineAsyncComponent(() => import('./SharePanel.vue')),
  },
  '/pages/product/createdPlan': {
    address: (query) => readProposal(query).path,
    buttons: { share: shareProposalPage },
  },
  '/pages/product/plan': {
    address: (query) => {
      const { path, token } = readProposal(query)
      return `${path}&token=${token}`
    },
    buttons: { share: shareProposal },
  },
}
