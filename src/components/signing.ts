import { productServer } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { sale } from '@/handover'
import { exchange, formBody, http, parseBody, RequestFailure, succeeded, type Envelope } from '@/http'
import { insurerRule } from '@/insurers'
import { isOnTop, reLaunch } from '@/navigator'
import type { Page } from '@/page'
import { cardOf, type ServedCard } from '@/sharing'
import { session } from '@/session'

/** Asked for directly: a refusal is the caller's to tell, whatever its code. Insurers have services of their own. */
export async function requestAddress(
  insuredId: string,
  path = '/api/insured/export',
  more: Record<string, string> = {},
): Promise<Partial<Envelope<string>>> {
  const { text } = await exchange(productServer + path, {
    method: 'POST',
    headers: { 'Content-type': 'application/x-www-form-urlencoded', token: session.token },
    body: new URLSearchParams({ insuredId, ...more }).toString(),
  })
  const reply = parseBody(text)
  // What a success says is no reason why it lacks the address.
  return sameCode(reply.code, 200) ? { ...reply, message: '' } : reply
}

/** Begins anew at the page on which the application is signed. */
export function showSigning(insurer: Code, id: string, address: string) {
  sale.signUrl.write(address)
  const view = insurerRule(insurer).sharesNoSigning ? 'signViewWithoutShare' : 'signView'
  reLaunch(`/pages/index/${view}?organCode=${insurer}&insuredId=${id}`)
}

/** Leads to the page on which a submitted application is signed. */
export async function openSigning(page: Page, insurer: Code, id: string) {
  try {
    const { code, message, data } = await page.during(requestAddress(id))
    if (!isOnTop(page)) return
    if (!sameCode(code, 200) || !data) return await page.tell(message || '系统错误，请联系管理员。')
    showSigning(insurer, id, data)
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    await page.tell('没有取到签名页面。请稍后到全部投保单列表继续签名。')
  }
}

/** The card that leads a customer to the signature. The agent has been told when the service refuses it. */
export async function signingCard(insuredId: string) {
  const call = http.post<Envelope<ServedCard | null>>(productServer + '/api/insured/shareHtml', { insuredId }, formBody)
  const reply = await succeeded(call)
  return reply && cardOf(reply.data)
}
