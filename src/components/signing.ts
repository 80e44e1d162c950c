import { prodSarverIP } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { sale } from '@/handover'
import { exchange, parseBody, RequestFailure, type Envelope } from '@/http'
import { insurerRule } from '@/insurers'
import { isOnTop, reLaunch } from '@/navigator'
import type { Page } from '@/page'
import { store } from '@/store'

/** Asked for directly: a refusal is told here, whatever its code. */
async function requestAddress(insuredId: string): Promise<Partial<Envelope<string>>> {
  const { text } = await exchange(prodSarverIP + '/api/insured/export', {
    method: 'POST',
    headers: { 'Content-type': 'application/x-www-form-urlencoded', token: store.token },
    body: new URLSearchParams({ insuredId }).toString(),
  })
  return parseBody(text)
}

/** Leads to the page on which a submitted application is signed. */
export async function openSigning(page: Page, insurer: Code, id: string) {
  try {
    const { code, message, data } = await page.during(requestAddress(id))
    if (!isOnTop(page)) return
    if (!sameCode(code, 200) || !data) return await page.tell(message || '系统错误，请联系管理员。')
    sale.signUrl.write(data)
    const view = insurerRule(insurer).sharesNoSigning ? 'signViewWithoutShare' : 'signView'
    reLaunch(`/pages/index/${view}?organCode=${insurer}&insuredId=${id}`)
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    await page.tell('没有取到签名页面。请稍后到全部投保单列表继续签名。')
  }
}
