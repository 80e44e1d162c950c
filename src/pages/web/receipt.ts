import { leadToOrders } from '@/components/saleEnd'
import { underNotice } from '@/components/underNotice'
import { serviceRoot } from '@/config'
import { decode } from '@/domain/addresses'
import type { Page } from '@/page'
import { productService } from '@/services'
import { agreesToShare, cardOf, shareLink, type LinkCard, type ServedCard } from '@/sharing'
import type { WebPage } from './actions'

/** The page on which customers of 百年 enter the receipt themselves. */
const entryCard = (insuredId: string): LinkCard => ({
  href: `${serviceRoot}/bnReturn/index.html?insuredId=${insuredId}`,
  title: '百年回执录入',
  summary: '尊敬的百年客户请您自己阅读电子合同，并亲自签收...',
})

/** The application that the shown receipt is for. The query may stand behind a "#". */
const applicationOf = (address: string) => decode(/[?&]insuredId=([^&#]*)/.exec(address)?.[1] ?? '')

/** How the agency presents the receipt to the customer. The agent has been told when the service refuses it. */
async function receiptCard(page: Page, insuredId: string) {
  const asked = productService(page).form<ServedCard | null>('/api/insured/receiptShareHtml', { insuredId })
  const reply = await underNotice('请稍等...', asked)
  return reply && cardOf(reply.data)
}

/** Lets the customer confirm the policy on their own phone. */
export async function shareReceiptPage({ page, opened }: WebPage) {
  if (!(await agreesToShare())) return
  const { insuredId } = page.query
  const card = insuredId ? entryCard(insuredId) : await receiptCard(page, applicationOf(opened))
  if (card && (await shareLink(page, card))) await leadToOrders(page, '已分享，请到我的->寿险保单中查看')
}
