import { leadToOrders } from '@/components/saleEnd'
import { signingCard } from '@/components/signing'
import { underNotice } from '@/components/underNotice'
import { sale } from '@/handover'
import { insurerRule } from '@/insurers'
import { currentSigners } from '@/insurers/804703/signers'
import { redirectTo, switchTab } from '@/navigator'
import { toast } from '@/prompts'
import { minePage } from '@/routes'
import { agreesToShare, shareLink } from '@/sharing'
import { withToken } from '@/session'
import type { Action, WebPage } from './actions'

export const closeToMine: Action = () => switchTab(minePage)

export const signingAddress = () => withToken(sale.signUrl.take())

/** Sends the customer a link, to sign on their own phone. */
export async function shareSigning({ page, opened }: WebPage) {
  if (!(await agreesToShare())) return
  const { organCode, insuredId = '' } = page.query
  const card = await underNotice('请稍等...', signingCard(insuredId))
  if (!card) return
  const href = (insurerRule(organCode).sharesSigningPage && opened) || card.href
  if (await shareLink(page, { ...card, href })) await leadToOrders(page, '已分享，请到我的->寿险保单中查看')
}

/** Sends a link to whoever of applicant and insured is to sign now, and goes on with the other one. */
export async function shareWithSigner({ page }: WebPage) {
  const { role, name, link, linkSent } = currentSigners().signer()
  if (!link.read()) return toast('没有签名链接，请在本机签名')
  if (!(await agreesToShare())) return
  const application = sale.insureInfoData.read()
  const person = application?.apiInsuredDataList1.find(({ label }) => label === name)?.dataLabel
  linkSent.write('true')
  const isStillHere = await shareLink(page, {
    href: link.read(),
    title: application?.apiRateComputeVO.mainRisk?.riskName ?? '爱心产品签名',
    summary: person ? `${role}${person}签名` : `爱心产品${role}签名`,
  })
  if (!isStillHere) return
  await page.tell('分享成功后，请尽快签名。')
  redirectTo('/pages/index/signViewAXTB?types=1')
}
