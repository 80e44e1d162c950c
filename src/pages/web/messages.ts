import { isOnTop, navigateTo, redirectTo } from '@/navigator'
import { prompts, toast } from '@/prompts'
import type { Query } from '@/page'
import { shareLink } from '@/sharing'
import type { WebPage } from './actions'
import type { Container } from './containers'

/**
 * What a web page inside the app says to it: on a phone by `mobileApp.postMessage({ detail: event })`, in a browser,
 * where it is shown in a frame, by `parent.postMessage(event, '*')`. Only the first message of an event counts.
 */
interface WebEvent {
  data?: WebMessage[]
}

/** Comes from outside: any field may be missing. */
type WebMessage = Partial<ShareMessage> | Partial<OpenMessage> | Partial<ShowingMessage>

/** Asks to send a link to a WeChat chat. */
interface ShareMessage {
  type: 'shareWeiXin'
  href: string | number
  title: string
  summary: string
  imageUrl: string
}

/** Asks for a page of the app, by its route with a query. */
interface OpenMessage {
  type: 'navigateTo'
  url: string
}

/** Tells which page is shown, each time that changes. */
interface ShowingMessage {
  type: 'showing'
  href: string
  title: string
}

/** The pages of the app that a web page may open, each with the query keys that it may pass: "id=7" with this value only. */
export type Returns = Record<string, string[]>

/**
 * The app page that a web page asks for, if it is one of the listed routes with none but its listed query keys.
 * Its values stay as they stand in the address.
 */
function returnPage(address: unknown, returns: Returns = {}) {
  const [, route, search = ''] = /^([^?]*)\??(.*)$/s.exec(String(address))!
  const keys = Object.entries(returns).find(([listed]) => listed === route)?.[1]
  const pairs = search.split('&').filter(Boolean)
  const query: Query = Object.fromEntries(pairs.map((pair) => /^([^=]*)=?(.*)$/s.exec(pair)!.slice(1)))
  const isListed = ([key, value]: [string, string]) => keys!.includes(key) || keys!.includes(`${key}=${value}`)
  if (keys && Object.entries(query).every(isListed)) return { route, query }
}

/** How long the agent may look for the way out of a web page that asks again and again. */
const respite = 1000

/** Hears what the web page of a container says, and does what it may ask for. */
export function useMessages(
  web: WebPage,
  { shares, returns, givesWay }: Container,
  follow: (shown: ShowingMessage) => void,
) {
  const { page } = web
  let sharing = false
  /** Until then the web page asks in vain. */
  let deafUntil = 0

  page.onHide(() => (deafUntil = Infinity))
  page.onShow(() => {
    if (deafUntil) deafUntil = Date.now() + respite
  })

  /** Whether the agent has the web page before them, with nothing of the app over it. */
  const mayAsk = () => isOnTop(page) && !prompts.asking && !web.panel && !sharing && Date.now() >= deafUntil

  async function share({ href, title, summary, imageUrl }: Partial<ShareMessage>) {
    if (!href && href !== 0) return toast('请将必传字段填写')
    sharing = true
    const card = { href: String(href), title: title || '标题', summary: summary || '分享的描述', imageUrl }
    if (await shareLink(page, card)) await page.tell('分享成功后，请到微信中进行查看')
    sharing = false
    deafUntil = Date.now() + respite
  }

  return function hear(event: unknown) {
    const message = (event as WebEvent | undefined)?.data?.[0]
    if (message?.type === 'showing') return follow(message as ShowingMessage)
    if (!message || !mayAsk()) return
    if (message.type === 'shareWeiXin' && shares) return share(message)
    const wanted = message.type === 'navigateTo' && returnPage(message.url, returns?.(page.query))
    if (wanted) (givesWay ? redirectTo : navigateTo)(wanted.route, wanted.query)
  }
}
