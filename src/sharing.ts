import { shareH5Url } from './config'
import { decode, encodeAddress, isAddress } from './domain/addresses'
import { isOnTop, topPage } from './navigator'
import { ask, toast } from './prompts'
import type { Page } from './page'
import { savePicture } from './platform/album'
import { prepareCard, preparePicture, type LinkCard } from './platform/share'
import { openBrowser } from './platform/systemBrowser'
import { onPhone } from './platform/system'
import { session } from './session'

export type { LinkCard }

/*
 * The one gate through which anything leaves the phone: cards, pictures, QR codes, addresses for the system browser.
 *
 *   if (!(await agreesToShare())) return
 *   if (!(await shareLink({ href, title, summary }))) return
 *   await tell('已分享，请到微信中进行操作')
 *   switchTab(homePage)
 */

/** The hosted pages that know the agent by the sign-in token, each with the parameter that holds it. */
const tokenReaders: Record<string, string> = { [shareH5Url]: 'channelToken' }

/** A product's page in the hosted catalogue. */
export const hostedProduct = (id: string) =>
  `${shareH5Url}?channelToken=${session.token}#/pages/product/detail?id=${id}`

/**
 * Takes out every parameter that holds the sign-in token, whatever its name, be it in an address that the parameter
 * passes on. Tokens of others stay.
 */
function withoutToken(address: string) {
  const { token } = session
  if (!token) return address
  const readable = tokenReaders[address.split(/[?#]/, 1)[0]]
  const cleaned = address.replace(/([^/?&#=]+)=([^?&#]*)&?/g, (parameter, name, value) =>
    name !== readable && decode(decode(value)).includes(token) ? '' : parameter,
  )
  return cleaned === address ? address : cleaned.replace(/[?&]+(?=#|$)/g, '')
}

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/** The pages from which the agent is on the way out: another tap there is the same tap again. */
const left = new WeakSet<Page>()

/**
 * Sends the agent out of the app. Nobody tells when they are back, so this ends after a while: with true if they are
 * still at the page that they left, and what is to follow there may follow.
 */
async function leave(go: (page: Page) => Promise<boolean>, absence = 2000) {
  const page = topPage.value
  if (!page || left.has(page)) return false
  left.add(page)
  const [gone] = await Promise.all([go(page), pause(absence)])
  left.delete(page)
  return gone && isOnTop(page)
}

/** Sends a card as it is: for what a web page asks to share. Everything else takes `shareLink`. */
export function shareAsAsked(card: LinkCard) {
  return leave(async (page) => {
    // Its picture may take a moment.
    if (onPhone) toast('正在打开微信')
    try {
      const send = await prepareCard(card)
      if (isOnTop(page)) await send()
    } catch (error) {
      console.error('share', error)
    }
    return true
  })
}

/**
 * Sends a link to a WeChat chat that the agent chooses there, one at a time. What becomes of it is only traced.
 * Ends two seconds later, with whether the agent is still at the page.
 */
export function shareLink(card: LinkCard) {
  return shareAsAsked({ ...card, href: withoutToken(card.href) })
}

/** Sends the agent's own page on the agency's web server, which knows them by the token in its address. */
export function shareHomepage(card: LinkCard) {
  return shareAsAsked({ ...card, href: `${card.href}?token=${session.token}` })
}

/** Sends a picture to a WeChat chat. Ends as `shareLink` does; the agent has been told when it can't be sent. */
export function sharePicture(address: string) {
  return leave(async (page) => {
    if (onPhone) toast('正在打开微信')
    try {
      const send = await preparePicture(address)
      if (isOnTop(page)) await send()
      return true
    } catch (error) {
      console.error('share', error)
      toast('分享失败')
      return false
    }
  })
}

/** The question before a card that a tap alone shouldn't send. */
export async function agreesToShare() {
  const agrees = await ask({ title: '分享', text: '是否分享到微信', plain: true })
  if (!agrees) toast('已取消')
  return agrees
}

/** Opens an address in the system browser. Ends after the `absence`, with whether the agent is still at the page. */
export async function openAddress(address: string, absence?: number) {
  if (!isAddress(address)) {
    toast('该链接无法打开')
    return false
  }
  return leave(async () => {
    const opened = await openBrowser(encodeAddress(withoutToken(address))).catch(() => false)
    if (!opened) toast('无法打开浏览器')
    return opened
  }, absence)
}

/** Puts an address as a QR code into the photo album, under a name that says what it leads to. */
export async function saveQrCode(address: string, name: string) {
  try {
    const { createQrCodeImg } = await import('./platform/qr')
    await savePicture(createQrCodeImg(withoutToken(address), { size: 300 }), `${name}二维码.png`)
    toast('保存成功，您可以通过微信分享给好友')
  } catch (error) {
    console.error('album', error)
  }
}
