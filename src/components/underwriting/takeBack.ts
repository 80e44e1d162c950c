import { prodSarverIP } from '@/config'
import { sameCode } from '@/domain/codes'
import { $http, formBody, RequestFailure } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'

/**
 * Takes an application back from the underwriters. Whatever they say to it, it can be changed once they answered; one that
 * they keep can't become somebody else's.
 */
export async function takeBack(page: Page, insuredId: string) {
  const call = $http.post(prodSarverIP + '/api/insured/peopleDeleteInsured', { insuredId }, formBody)
  try {
    const reply = await page.during(call)
    return reply && { isKept: !sameCode(reply.data?.code, 200) }
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    toast(error.errMsg)
  }
}
