import { leadToOrders } from '@/components/saleEnd'
import { imageSarverIP, prodSarverIP } from '@/config'
import { decode } from '@/domain/addresses'
import { $http, formBody, succeeded, type Envelope } from '@/http'
import { hideWaiting, showWaiting } from '@/prompts'
import { agreesToShare, shareLink, type LinkCard } from '@/sharing'
import type { WebPage } from './actions'

interface ReceiptCard {
  path: string
  title: string
  desc: string
  img: string
}

/** How the agency presents a receipt to the customer. The agent has been told when it doesn't. */
async function receiptCard(insuredId: string): Promise<LinkCard | undefined> {
  showWaiting('请稍等...')
  const call = $http.post<Envelope<ReceiptCard>>(
    prodSarverIP + '/api/insured/receiptShareHtml',
    { insuredId },
    formBody,
  )
  const reply = await succeeded(call).finally(hideWaiting)
  if (!reply) return
  const { path: href, title, desc: summary, img: imageUrl } = reply.data
  return { href, title, summary, imageUrl }
}

/** The page on which customers of 百年 enter the receipt themselves. */
const entryCard = (insuredId: string): LinkCard => ({
  href: `${imageSarverIP}/bnReturn/index.html?insuredId=${insuredId}`,
  title: '百年回执录入',
  summary: '尊敬的百年客户请您自己阅读电子合同，并亲自签收...',
})

/** The application that the shown receipt is for. The query may stand behind a "#". */
const applicationOf = (address: string) => decode(/[?&]insuredId=([^&#]*)/.exec(address)?.[1] ?? '')

/** Lets the customer confirm the policy on their own phone. */
export async function shareReceiptPage({ page, opened }: WebPage) {
  if (!(await agreesToShare())) return
  const { insuredId } = page.query
  const card = insuredId ? entryCard(insuredId) : await receiptCard(applicationOf(opened))
  if (card && (await shareLink(card))) await leadToOrders(page, '已分享，请到保单记录查看')
}
