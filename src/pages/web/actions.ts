import { switchTab } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { homePage } from '@/routes'
import { userInfo } from '@/session'
import { agreesToShare, shareLink, type LinkCard } from '@/sharing'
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
  /** Ends the look-out for a page to share. */
  stopLooking?: () => void
}

export type Action = (web: WebPage) => unknown

export const closeToHome = () => switchTab(homePage)

export async function askToClose({ page }: WebPage) {
  if (await page.ask({ text: '确认返回首页' })) closeToHome()
  else toast('已取消')
}

export async function shareProposal({ page, opened }: WebPage) {
  if (await agreesToShare()) shareLink(page, proposalCard(page.query, opened))
}

/** Sends the page of the proposal book that the agent has turned to. */
export async function shareProposalPage(web: WebPage) {
  if (!(await agreesToShare())) return
  toast('正在打开微信')
  whenAt(web, Boolean, (address) => shareAndLeave(web, proposalCard(web.page.query, address)))
}

/** From the insurer's list of tasks the agent opens a receipt: that is the page to share. */
export function shareReceipt(web: WebPage) {
  const isReceipt = (address: string) => address !== '' && !address.includes('/waitTask/index.do?')
  whenAt(web, isReceipt, (href) => shareAndLeave(web, { href, title: '回执问题件签字', summary: invitation() }))
  web.page.onHide(() => web.stopLooking?.())
}

export function invitation() {
  const { agentName = '', agentCode = '' } = userInfo()
  return `代理人${agentName}(${agentCode})给您分享`
}

export async function shareAndLeave({ page }: WebPage, card: LinkCard) {
  if (!(await shareLink(page, card))) return
  await page.tell('已分享，请到微信中进行操作')
  closeToHome()
}

/**
 * Looks every second, after a first one, whether the web page is at a fitting address.
 * A second look-out takes the place of the first.
 */
function whenAt(web: WebPage, fits: (address: string) => boolean, found: (address: string) => void) {
  web.stopLooking?.()
  let timer = setTimeout(() => {
    timer = setInterval(look, 1000)
  }, 1000)

  function look() {
    if (!fits(web.current)) return
    stop()
    found(web.current)
  }
  const stop = () => clearInterval(timer)
  web.stopLooking = stop
  web.page.onUnload(stop)
}
