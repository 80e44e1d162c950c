import { carCollection, hostedCatalogue } from './config'
import { decode, encodeAddress, isAddress } from './domain/addresses'
import { pause } from './domain/timing'
import { carToken } from './handover'
import { isOnTop, topPage } from './navigator'
import { toast } from './prompts'
import type { Page } from './page'
import { savePicture } from './platform/album'
import { prepareCard, preparePicture, type LinkCard } from './platform/share'
import { openBrowser } from './platform/systemBrowser'
import { onPhone } from './platform/system'
import { session, userInfo, withToken } from './session'

export type { LinkCard }

/** How the agency's services describe what is to be shared. */
export interface ServedCard {
  path: string
  title: string
  desc: string
  img: string
}

/** Without an address where the service had none. */
export const cardOf = (served: ServedCard | null | undefined): LinkCard => ({
  href: served?.path ?? '',
  title: served?.title ?? '',
  summary: served?.desc ?? '',
  imageUrl: served?.img,
})

/*
 * The one gate through which anything leaves the phone: cards, pictures, QR codes, addresses for the system browser.
 *
 *   if (!(await agreesToShare())) return
 *   if (!(await shareLink(page, { href, title, summary }))) return
 *   await page.tell('已分享，请到微信中进行操作')
 *   switchTab(homePage)
 */

/**
 * A product's page in the hosted catalogue, as the app itself opens it. `info`: what is known of the application already.
 */
export function hostedProduct(id: string, info?: unknown) {
  const known = info ? `&info=${encodeURIComponent(JSON.stringify(info))}` : ''
  return `${withToken(hostedCatalogue, 'channelToken')}${known}#/pages/product/detail?id=${id}`
}

/** Where the agency's pages for customers lie. They know the agent by the share token, too. */
const customerSites = [hostedCatalogue, carCollection].map((page) => new URL('.', page).href)
const isForCustomers = (address: string) => customerSites.some((site) => address.startsWith(site))

/**
 * The address as it may leave the phone: without the agent's sign-in, here or at the car platform, whatever parameter
 * holds it, be it in an address that the parameter passes on. Tokens of others stay. In addresses for customers the share
 * token takes its place. Without one they would lead to no agent: then there is no address, which the agent is told.
 */
function outward(address: string, forCustomers = isForCustomers(address)) {
  const { shareToken } = userInfo()
  const secrets = [session.token, carToken.read()].filter(Boolean)
  const holdsSecret = (text: string) => secrets.some((secret) => decode(decode(text)).includes(secret))

  function clean(parameter: string) {
    if (!holdsSecret(parameter)) return [parameter]
    const [name] = parameter.split('=', 1)
    const isToken = decode(decode(parameter)) === `${name}=${session.token}`
    return forCustomers && isToken ? [`${name}=${shareToken}`] : []
  }

  const [path, ...rest] = address.split(/([?#])/)
  if (!path || holdsSecret(path)) return void toast('分享失败')
  const cleaned = path + rest.map((part) => part.split('&').flatMap(clean).join('&')).join('')
  if (cleaned === address) return address
  if (!forCustomers || shareToken) return cleaned.replace(/\?(?=#|$)/g, '')
  toast('分享链接尚未开通，请联系管理员')
}

/** The pages from which the agent is on the way out: another tap there is the same tap again. */
const left = new WeakSet<Page>()

/**
 * Sends the agent out of the app, unless they have gone on to another page meanwhile. Nobody tells when they are back, so
 * this ends after a while: with true if they are still at the page that they left, and what is to follow there may follow.
 */
async function leave(page: Page, go: () => Promise<boolean>, absence = 2000) {
  if (!isOnTop(page) || left.has(page)) return false
  left.add(page)
  const [gone] = await Promise.all([go(), pause(absence)])
  left.delete(page)
  return gone && isOnTop(page)
}

/**
 * Sends a link from a page to a WeChat chat that the agent chooses there, one at a time. What becomes of it is only traced.
 * Ends two seconds later, with whether the agent is still at the page.
 */
export async function shareLink(page: Page, card: LinkCard, forCustomers?: boolean) {
  // Elsewhere nobody needs to know why there is nothing to share.
  const href = isOnTop(page) ? outward(card.href, forCustomers) : undefined
  if (href === undefined) return false
  return leave(page, async () => {
    // Its picture may take a moment.
    if (onPhone) toast('正在打开微信')
    try {
      const send = await prepareCard({ ...card, href })
      if (isOnTop(page)) await send()
    } catch (error) {
      console.error('share', error)
    }
    return true
  })
}

/** Sends the agent's own page on the agency's web server. */
export const shareHomepage = (page: Page, card: LinkCard) =>
  shareLink(page, { ...card, href: withToken(card.href) }, true)

/** Sends a picture to a WeChat chat. Ends as `shareLink` does; the agent has been told when it can't be sent. */
export function sharePicture(page: Page, address: string) {
  return leave(page, async () => {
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

/** Sends an address to a WeChat chat as the picture of a QR code. Ends as `sharePicture` does. */
export async function shareQrCode(page: Page, address: string) {
  const target = outward(address)
  if (target === undefined) return false
  const { createQrCodeImg } = await import('./platform/qr')
  return sharePicture(page, createQrCodeImg(target, { size: 300 }))
}

/** The question before a card that a tap alone shouldn't send. */
export async function agreesToShare() {
  const agrees = await topPage.value!.ask({ title: '分享', text: '是否分享到微信', plain: true })
  if (!agrees) toast('已取消')
  return agrees
}

/** Opens an address in the system browser. Ends after the `absence`, with whether the agent is still at the page. */
export async function openAddress(address: string, absence?: number) {
  if (!isAddress(address)) {
    toast('该链接无法打开')
    return false
  }
  const target = outward(address)
  if (target === undefined) return false
  const open = async () => {
    const opened = await openBrowser(encodeAddress(target)).catch(() => false)
    if (!opened) toast('无法打开浏览器')
    return opened
  }
  return leave(topPage.value!, open, absence)
}

/** The address as a QR code, for the customer to scan: a data URL. Nothing when it may not leave, which was told. */
export async function drawQrCode(address: string) {
  const target = outward(address)
  if (target === undefined) return
  const { createQrCodeImg } = await import('./platform/qr')
  return createQrCodeImg(target, { size: 300 })
}

/** Puts an address as a QR code into the photo album, under a name that says what it leads to. */
export async function saveQrCode(address: string, name: string) {
  try {
    const picture = await drawQrCode(address)
    if (!picture) return
    await savePicture(picture, `${name}二维码.png`)
    toast('保存成功，您可以通过微信分享给好友')
  } catch (error) {
    console.error('album', error)
  }
}
