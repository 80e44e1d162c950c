import { switchTab } from '@/navigator'
import { ask, showNotice, tell, type Question } from '@/notices'
import type { Page } from '@/page'
import { homePage } from '@/routes'
import { shareLink, type LinkCard } from '@/platform/share'
import { userInfo } from '@/session'
import { proposalCard } from './proposal'

/** The web page that a page of the app shows. */
export interface WebPage {
  page: Page
  /** The address it was opened with; empty until there is one. */
  opened: string
  /** The address it is at now. */
  current: string
  /** Whether the panel of its container lies over it. */
  panel: boolean
}

export type Action = (web: WebPage) => unknown

/** Does it if the agent agrees. */
const confirmed =
  (question: Question, action: Action): Action =>
  async (web) =>
    (await ask(question)) ? action(web) : showNotice('已取消')

export const closeToHome = confirmed({ text: '确认返回首页' }, () => switchTab(homePage))

const confirmedShare = (action: Action) => confirmed({ title: '分享', text: '是否分享到微信', plain: true }, action)

export const shareProposal = confirmedShare(({ page, opened }) => shareLink(proposalCard(page.query, opened)))

/** Sends the page of the proposal book that the agent has turned to. */
export const shareProposalPage = confirmedShare((web) => {
  whenAt(web, Boolean, (address) => shareAndLeave(web, proposalCard(web.page.query, address)))
})

/** From the insurer's list of tasks the agent opens a receipt: that is the page to share. */
export function shareReceipt(web: WebPage) {
  const isReceipt = (address: string) => address !== '' && !address.includes('/waitTask/index.do?')
  const stop = whenAt(web, isReceipt, (href) =>
    shareAndLeave(web, { href, title: '回执问题件签字', summary: invitation() }),
  )
  web.page.onHide(stop)
}

export function invitation() {
  const { agentName = '', agentCode = '' } = userInfo()
  return `代理人${agentName}(${agentCode})给您分享`
}

/** Shares a link; the messenger doesn't say what became of it, so the way home opens two seconds later. */
export function shareAndLeave({ page }: WebPage, card: LinkCard) {
  shareLink(card)
  const leaving = setTimeout(async () => {
    await tell('已分享，请到微信中进行操作')
    switchTab(homePage)
  }, 2000)
  page.onUnload(() => clearTimeout(leaving))
}

/** Looks every second, after a first one, whether the web page is at a fitting address. Gives what ends the looking. */
function whenAt(web: WebPage, fits: (address: string) => boolean, found: (address: string) => void) {
  let timer = setTimeout(() => {
    timer = setInterval(look, 1000)
  }, 1000)

  function look() {
    if (!fits(web.current)) return
    stop()
    found(web.current)
  }
  const stop = () => clearInterval(timer)
  web.page.onUnload(stop)
  return stop
}
