import { isOnTop, switchTab } from '@/navigator'
import type { Page } from '@/page'
import { minePage } from '@/routes'
import { openAddress, shareLink } from '@/sharing'
import payPicture from '@/static/img/index/pay.png'

/** Where it is seen what became of an application, and of its payment. */
export const inOrders = '请到全部投保单列表查看'

/** What goes on outside the app is looked up in the order lists: the agent is told so, and led there. */
export async function leadToOrders(page: Page, text: string, title?: string) {
  await page.tell(text, title)
  switchTab(minePage)
}

/** Sends the customer a card that leads to the payment. Ends with whether the agent is still at the page. */
export const sendPayCard = (page: Page, href: string, productName = '') =>
  shareLink(page, { href, title: `${productName}请您支付`, summary: '请您支付', imageUrl: payPicture })

interface Outside {
  text?: string
  /** How long the agent is left alone with the payment, in milliseconds. */
  absence?: number
}

/** Opens the address at which an application is paid, if there is one. Nobody tells the app how that ends. */
export async function payOutside(
  page: Page,
  address: string | void,
  { text = `支付成功后，${inOrders}。`, absence }: Outside = {},
) {
  if (address && isOnTop(page) && (await openAddress(address, absence))) await leadToOrders(page, text)
}
