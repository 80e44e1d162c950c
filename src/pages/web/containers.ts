import { defineAsyncComponent, type Component } from 'vue'
import { applicationPage, generalForm } from '@/domain/trial/handoff'
import { directQuote, informUrl, receiptUrl, sale, webInfo, webUrl } from '@/handover'
import type { BarButton, Query } from '@/page'
import {
  askToClose,
  closeToHome,
  invitation,
  shareAndLeave,
  shareProposal,
  shareProposalPage,
  shareReceipt,
  type Action,
} from './actions'
import { withToken } from '@/session'
import { documentOr } from './addresses'
import type { Returns } from './messages'
import { readProposal } from './proposal'
import { shareReceiptPage } from './receipt'
import { closeToMine, shareSigning, shareWithSigner, signingAddress } from './signing'

/** What is particular to a page that shows a web page. */
export interface Container {
  address: (query: Query) => string | undefined
  /** What the buttons of the title bar do, by their kind. */
  buttons: Partial<Record<BarButton['kind'], Action>>
  /** What its opener calls the web page. */
  name?: (query: Query) => string | undefined
  /** Put in the title bar every second, whatever title the web page brings. */
  title?: string
  /** Begins once the page is ready. */
  begin?: Action
  /** There from the start, on screen while the web page's `panel` is set. */
  panel?: Component
  /** What the agent shares comes from elsewhere: it can be had without the web page. */
  sharesAnyway?: true
  /** Whether the web page may hand over links to share. */
  shares?: true
  /** Where the web page may lead the agent when it is done, by what the container was opened for. */
  returns?: (query: Query) => Returns
  /** The page to which it leads takes the place of the container: the agent can't go back to what is done. */
  givesWay?: true
}

/** Where an application goes on after the insurer's notice, questionnaire or underwriting: in the form of its product. */
function afterNotice(): Returns {
  const [form] = applicationPage(sale.productInfo1.read() ?? {}, true).split('?')
  if (form === generalForm) return { [form]: ['impartcode', 'serialNumber', 'informData'] }
  return {
    [form]: ['questionnaireId'],
    '/pages/product/FXInfoSubmit': ['serialNo', 'GradedHealthNoticeSerialNo'],
    '/pages/product/ASInfoSubmit': ['healthInfoResultJson'],
  }
}

export const containers: Record<string, Container> = {
  // Opened with `isCS` it shares the receipt that the agent picks, with `signsCard` it leads back to the payment.
  '/pages/product/webTo': {
    address: documentOr(webUrl.read),
    buttons: { close: askToClose },
    begin: (web) => web.page.query.isCS && shareReceipt(web),
    shares: true,
    returns: ({ signsCard }): Returns => (signsCard ? { '/pages/product/payAX': [`id=${signsCard}`, 'QY'] } : {}),
  },
  // Opened with `signsAgent` it shows where the agent signs, and leads back to the documents.
  '/pages/product/webToTab': {
    address: documentOr(webUrl.read),
    buttons: { close: askToClose },
    shares: true,
    returns: ({ signsAgent }): Returns =>
      signsAgent ? { '/pages/mine/ta_upLoadFiles': [`insuredId=${signsAgent}`, 'bnSLId', 'bnDslSignYN'] } : {},
    givesWay: true,
  },
  '/pages/index/zfWeb': { address: () => directQuote.payAddress.take(), buttons: {} },
  '/pages/product/webToBNWTJ': {
    address: webUrl.read,
    buttons: { close: askToClose },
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
      share: (web) => shareAndLeave(web, { href: web.opened, title: '承保前撤件', summary: '请打开问题件并处理' }),
    },
  },
  '/pages/product/webToInsure': {
    address: documentOr(() => webInfo.read()?.url ?? ''),
    buttons: { share: (web) => (web.panel = true) },
    panel: defineAsyncComponent(() => import('./ShareWays.vue')),
  },
  '/pages/product/createdPlan': {
    address: (query) => readProposal(query).path,
    name: (query) => readProposal(query).title,
    buttons: { share: shareProposalPage },
  },
  '/pages/product/plan': {
    address: (query) => {
      const { path, token } = readProposal(query)
      return withToken(path, 'token', token)
    },
    name: (query) => readProposal(query).title,
    buttons: { share: shareProposal },
  },
  '/pages/inform/informWV': {
    address: informUrl.take,
    buttons: { close: closeToHome },
    returns: afterNotice,
  },
  '/pages/index/signView': {
    address: signingAddress,
    buttons: { back: closeToMine, share: shareSigning },
    sharesAnyway: true,
  },
  '/pages/index/signViewWithoutShare': {
    address: signingAddress,
    buttons: { back: closeToMine },
  },
  // Applicant and insured sign one after the other.
  '/pages/index/signViewAX': {
    address: sale.signUrlAX.take,
    buttons: { share: shareWithSigner },
    sharesAnyway: true,
    returns: () => ({ '/pages/index/signViewAXTB': ['types', 'info'] }),
    givesWay: true,
  },
  '/pages/mine/returnReceipt': {
    address: receiptUrl.take,
    buttons: { back: closeToMine, share: shareReceiptPage },
  },
  '/pages/mine/returnReceiptWithoutShare': {
    address: receiptUrl.take,
    buttons: { back: closeToMine },
  },
}
