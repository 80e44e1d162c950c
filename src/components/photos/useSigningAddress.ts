import { requestAddress } from '@/components/signing'
import { sameCode } from '@/domain/codes'
import { reasonOf, RequestFailure } from '@/http'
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
    const reply = await requestAddress(...query)
    answers++
    if (!isOnTop(page)) return
    if (sameCode(reply.code, 200) && reply.data) return reply.data
    if (answers < mostAnswers) return request(...query)
    page.tell(reasonOf(reply))
  }

  return (...query: Parameters<typeof requestAddress>) =>
    page.during(request(...query)).catch((error) => {
      if (!(error instanceof RequestFailure)) throw error
      toast(error.errMsg)
    })
}
