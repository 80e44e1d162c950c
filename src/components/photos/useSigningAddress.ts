import { requestAddress } from '@/components/signing'
import { sameCode } from '@/domain/codes'
import { RequestFailure } from '@/http'
import { isOnTop } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'

const mostAnswers = 3

/**
 * Gets the address at which an application is signed, or tells why there is none. A refusal may be a matter of a
 * moment: the first requests of a page are repeated. Whoever has left it meanwhile is led nowhere.
 */
export function useSigningAddress(page: Page) {
  let answers = 0

  async function request(...query: Parameters<typeof requestAddress>): Promise<string | undefined> {
    const { code, message, data } = await requestAddress(...query)
    answers++
    if (!isOnTop(page)) return
    if (sameCode(code, 200) && data) return data
    if (answers < mostAnswers) return request(...query)
    page.tell(message || '系统错误，请联系管理员。')
  }

  return (...query: Parameters<typeof requestAddress>) =>
    page.during(request(...query)).catch((error) => {
      if (!(error instanceof RequestFailure)) throw error
      toast(error.errMsg)
    })
}
