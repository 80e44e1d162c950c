import { signingCard } from '@/components/signing'
import { userInfo } from '@/session'
import { agreesToShare, shareLink } from '@/sharing'
import type { StepWork } from './tools'

/** Who sends a card, as customers read it. */
export function invitation() {
  const { agentName = '', agentCode = '' } = userInfo()
  return `【Norvane保险投保】代理人：${agentName} 工号：${agentCode}给您分享`
}

export const shareSigning: StepWork<'shareSigning'> = async ({ page }, { id }) => {
  if (!(await agreesToShare())) return
  const card = await page.during(signingCard(id))
  if (card) await shareLink(page, card)
}
