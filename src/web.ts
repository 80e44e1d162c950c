import { webUrl } from './handover'
import { navigateTo } from './navigator'
import { showNotice, tell } from './notices'
import { shareLink } from './platform/share'

/** Shows a web page inside the app. The container decodes the address once: it may come plain or encoded. */
export function openWeb(address: string, container = '/pages/product/webTo') {
  webUrl.write(address)
  navigateTo(container)
}

/**
 * What a web page inside the app says to it: on a phone by `mobileApp.postMessage({ detail: event })`, in a browser,
 * where it is shown in a frame, by `parent.postMessage(event, '*')`. Only the first message of an event counts.
 */
export interface WebEvent {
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

/** Shares the link that a web page hands over. */
export function postMSGInfo({ data }: WebEvent) {
  const message = data?.[0]
  if (message?.type !== 'shareWeiXin') return
  const { href, title, summary, imageUrl } = message
  if (!href && href !== 0) return showNotice('请将必传字段填写')
  shareLink({ href: String(href), title: title || '标题', summary: summary || '分享的描述', imageUrl })
  setTimeout(() => tell('分享成功后，请到微信中进行查看'), 2000)
}
