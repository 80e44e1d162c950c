import { agencyOrigin } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { beijing } from '@/domain/directCars/codes'
import { isOnTop, switchTab } from '@/navigator'
import type { Page } from '@/page'
import { minePage } from '@/routes'
import { shareLink, shareQrCode, type LinkCard } from '@/sharing'
import picture from '@/static/img/index/pay.png'

const usualCard = { title: '保单支付链接', summary: '您有一个待支付的保单,请点击链接支付。', imageUrl: picture }

/** Sends the customer where they pay: by a card, in Beijing by the picture of a code. Ends two seconds later. */
export const sendPayment = (page: Page, address: string, cityCode: Code, card?: Partial<LinkCard>) =>
  sameCode(cityCode, beijing) ? shareQrCode(page, address) : shareLink(page, { href: address, ...usualCard, ...card })

/** Tells the agent something that ends their work on the pages of the car, whether or not they shared something. */
export async function endAtMine(page: Page, text = '支付成功后，请到出单记录中查看保单状态。', title?: string) {
  if (!isOnTop(page)) return
  await page.tell(text, title)
  if (isOnTop(page)) switchTab(minePage)
}

/** Whom and what the agency's own page for payments is told. */
interface Payer {
  /** Of the offer or of its policy. */
  quoteId: string
  licenseNo?: string
  insuredName?: string
  insuredPhone?: string
}

/** Sends an applicant to that page. */
export async function sendPayPage(page: Page, { quoteId, licenseNo, insuredName, insuredPhone = '' }: Payer) {
  await sendPayment(page, `${agencyOrigin}/carCTPay/index.html?quoteId=${quoteId}&insuredPhone=${insuredPhone}`, '', {
    title: '车险保单支付链接',
    summary: `尊贵的投保人:${insuredName},您有一个车牌号为:${licenseNo}的保单需要支付`,
  })
  await endAtMine(page)
}
